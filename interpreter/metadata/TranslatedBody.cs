using System.Reflection.Metadata;

namespace Interpreter;

/// <summary>The new code of a method.</summary>
/// <param name="Offsets">From an old instruction offset to the new one; -1 inside an instruction.</param>
/// <param name="StaysWhole">It must not be inlined, so that stack traces name it.</param>
/// <param name="Refusal">What is wrong with the old code, if the new one only throws that.</param>
sealed record TranslatedBody(byte[] Code, int MaxStack, bool InitLocals, StandaloneSignatureHandle Locals, IReadOnlyList<TranslatedRegion> Regions, int[] Offsets, bool StaysWhole = false, string? Refusal = null);

/// <summary>A protected block with its handler, in new offsets.</summary>
readonly record struct TranslatedRegion(ExceptionRegionKind Kind, int Try, int TryEnd, int Handler, int HandlerEnd, int Filter, EntityHandle CatchType);
