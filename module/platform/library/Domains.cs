/*
 * Wraps each of the library's domain sets in a module class of the same name, and the library's
 * manager in a DomainManager that unwraps them again. The names matter: the #domains command
 * creates a class here by the name of the library's type, so renaming one breaks that lookup.
 */
using Library = VTPublic.DataCenter.Domain;

namespace VTHFPublic.DataCenter.Domain;

/// <summary>The module's domain sets, which a patch can send elsewhere. Until then they are the library's.</summary>
public abstract class Domain(Library.Domain addresses)
{
    internal Library.Domain Addresses => addresses;
}

public class InternalDevelop_CN() : Domain(new Library.InternalDevelop_CN());

public class InternalDevelop_TW() : Domain(new Library.InternalDevelop_TW());

public class ExternalDevelop_CN() : Domain(new Library.ExternalDevelop_CN());

public class ExternalDevelop_TW() : Domain(new Library.ExternalDevelop_TW());

public class ExternalReview_CN() : Domain(new Library.ExternalReview_CN());

public class Product_CN_Mainland() : Domain(new Library.Product_CN_Mainland());

public class Product_CN_Oversea() : Domain(new Library.Product_CN_Oversea());

public class Product_TW() : Domain(new Library.Product_TW());

public class DomainManager
{
    readonly Library.DomainManager _manager = new();

    /// <summary>
    /// Null is passed on as null, leaving that case to the library.
    /// </summary>
    public void SetDomain(Domain? domain) => _manager.SetDomain(domain?.Addresses);

    public string[] GetUrls(string? query) => _manager.GetUrls(query);

    public string[] GetBackupUrls(string? query) => _manager.GetBackupUrls(query);
}
