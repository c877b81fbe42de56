namespace VTPublic.VTPackageTool;

/// <summary>Base of the library's packages that start themselves.</summary>
public class VTPackBase
{
    public virtual void Init() => throw new NotImplementedException();
}
