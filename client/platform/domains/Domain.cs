using Client;

namespace VTPublic.DataCenter.Domain;

/// <summary>Where the data centre of one environment is: base addresses without a slash at their end, a new array each time.</summary>
public abstract class Domain
{
    public abstract string[] Urls { get; }

    /// <summary>For when the main ones fail.</summary>
    public abstract string[] BackupUrls { get; }
}

/// <summary>A set that stands in the settings under the name of its class. One without backups of its own falls back on its main addresses.</summary>
public abstract class ConfiguredDomain : Domain
{
    public override string[] Urls => Read("urls");

    public override string[] BackupUrls => Read("backups") is [_, ..] backups ? backups : Urls;

    string[] Read(string list) => BuildSettings.Read<string[]>($"addresses.domains.{GetType().Name}.{list}");
}

public class InternalDevelop_CN : ConfiguredDomain;

public class InternalDevelop_TW : ConfiguredDomain;

public class ExternalDevelop_CN : ConfiguredDomain;

public class ExternalDevelop_TW : ConfiguredDomain;

/// <summary>For the reviewers of the stores.</summary>
public class ExternalReview_CN : ConfiguredDomain;

public class Product_CN_Mainland : ConfiguredDomain;

/// <summary>The mainland's data centre for players abroad. No tag of a server chooses it.</summary>
public class Product_CN_Oversea : ConfiguredDomain;

public class Product_TW : ConfiguredDomain;
