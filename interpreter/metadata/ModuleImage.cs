using System.Collections.Immutable;
using System.Reflection.Metadata;
using System.Reflection.PortableExecutable;

namespace Interpreter;

/// <summary>The module's file as it arrived.</summary>
sealed class ModuleImage
{
    readonly PEReader _file;

    public ModuleImage(Stream stream)
    {
        using var bytes = new MemoryStream();
        stream.CopyTo(bytes);
        if (bytes.Length == 0) throw new BadImageFormatException("The module is empty.");

        _file = new PEReader(ImmutableArray.Create(bytes.ToArray()));
        if (!_file.HasMetadata) throw new BadImageFormatException("The file is no .NET module.");

        Metadata = _file.GetMetadataReader();
        if (!Metadata.IsAssembly) throw new BadImageFormatException("The module has no assembly manifest.");
        MetadataChecker.Check(Metadata);
    }

    public MetadataReader Metadata { get; }

    /// <summary>The id that matching symbols carry, or an empty one if the module names none.</summary>
    public Guid SymbolsId
    {
        get
        {
            foreach (var entry in _file.ReadDebugDirectory())
                if (entry.Type == DebugDirectoryEntryType.CodeView)
                    return _file.ReadCodeViewDebugDirectoryData(entry).Guid;
            return Guid.Empty;
        }
    }

    public MethodBodyBlock GetBody(MethodDefinition method) => _file.GetMethodBody(method.RelativeVirtualAddress);

    /// <summary>The instructions of a method; none if it has no body or a damaged one, which the call will tell.</summary>
    public List<Instruction> TryReadCode(MethodDefinition method)
    {
        if (method.RelativeVirtualAddress == 0) return [];

        try
        {
            return Instruction.ReadAll(GetBody(method).GetILBytes());
        }
        catch (Exception error) when (error is InvalidProgramException or BadImageFormatException)
        {
            return [];
        }
    }

    public ImmutableArray<byte> GetFieldData(int address, int size)
    {
        var block = _file.GetSectionData(address);
        if (size < 0 || size > block.Length) throw new BadImageFormatException($"The data of a field at {address:x} runs past its section.");
        return block.GetContent(0, size);
    }

    public ImmutableArray<byte> GetResources()
    {
        var directory = _file.PEHeaders.CorHeader!.ResourcesDirectory;
        if (directory.Size == 0) return [];

        var block = _file.GetSectionData(directory.RelativeVirtualAddress);
        if (directory.Size > block.Length) throw new BadImageFormatException("The embedded resources run past their section.");
        return block.GetContent(0, directory.Size);
    }
}
