/*
 * Reads a content folder and gives each asset to a bundle: by a fixed name, by its top folder or
 * by the rules file. The constructor sorts, Check reads the texts, and Pack makes the files. Check
 * has to run before Pack, as it stores the texts with their blocks laid in and lets ContentAssets
 * note what a bundle takes from others; both go into the packed bundles, and the needs into the
 * manifest. Faults in the content are mostly collected in the shared list, so that one run can
 * report many.
 */
using System.Text;
using Engine;
using Newtonsoft.Json;
using Q7B3;
using Q7B3.Res;

namespace Packer;

/// <summary>A content folder, sorted into the bundles and loose files that it becomes.</summary>
sealed class Content
{
    readonly string _folder;
    readonly Faults _faults;
    readonly Blocks _blocks;
    readonly SortedDictionary<string, ContentBundle> _bundles = new(StringComparer.Ordinal);
    /// <summary>
    /// The assets of all bundles together. Each is in its bundle's own index too, which
    /// ContentAssets searches first, so a name found at home is not in doubt because of another
    /// bundle.
    /// </summary>
    readonly AssetIndex<ContentAsset> _assets = new();

    internal Content(string folder, Faults faults)
    {
        _folder = folder;
        _faults = faults;
        _blocks = new Blocks(faults);
        foreach (string path in FilesBelow("blocks")) _blocks.Add(ReadText(FullPath("blocks", path)));

        // Has to come before the first BundleByRules. The rules are kept statically in ResDefine,
        // where ContentBundle.Pack looks them up again for its compression.
        ReadRules();
        foreach (ContentFile file in AssetsBelow("builtin")) Add(file, ContentBundle.BuiltInName);
        // The first folder names the bundle: "hero/skins/red.png" goes into "hero". The path has
        // already lost its ending, so a file lying directly in the folder gets a bundle of its own
        // name.
        foreach (ContentFile file in AssetsBelow("packages")) Add(file, file.Path.Split('/')[0]);
        foreach (ContentFile file in AssetsBelow("bundles")) Add(file, BundleByRules(file));
        if (!IsRelease()) return;

        // Path is without the last ending, so "Logic_pdb.bytes" is seen as "Logic_pdb" and left
        // out.
        foreach (ContentFile file in AssetsBelow(Module).Where(f => !f.Path.EndsWith(Symbols, StringComparison.Ordinal))) Add(file, BundleByRules(file));
    }

    // The game logic's build puts it there
    const string Module = "../build/module", Symbols = "_pdb";

    /// <summary>A release has its module in the bundles, without symbols. For others it is a loose file that is quickly replaced.</summary>
    bool IsRelease()
    {
        string path = FullPath("builtin", AppPublishConfig.ConfigName + ".data");
        if (!File.Exists(path)) return false;

        // Looks only at one setting, so faults and notes go to objects that are thrown away.
        // Without the file, or with another type in it, this is no release.
        var file = new AssetFile(path, () => File.ReadAllBytes(path), new ContentAssets(new ContentBundle(""), _assets, new Faults()), new Faults());
        return DataAsset.Read(file) is AppPublishConfig { m_Config.publishMode: true };
    }

    string RulesFile => FullPath("bundles", ResDefine.filePath);

    string FullPath(string part, string path) => Path.Combine(_folder, part, path);

    TextNode ReadText(string path) => TextForm.Read(path, File.ReadAllText(path), _faults);

    /// <summary>Paths from the part on, with "/" on every system.</summary>
    IEnumerable<string> FilesBelow(string part)
    {
        string folder = Path.Combine(_folder, part);
        if (!Directory.Exists(folder)) return [];

        // Sorted after the separators are made alike, so the order does not depend on the system.
        return Directory.GetFiles(folder, "*", SearchOption.AllDirectories).Select(f => Path.GetRelativePath(folder, f).Replace('\\', '/')).Order(StringComparer.Ordinal);
    }

    /// <summary>An atlas stands for all pictures of its folder.</summary>
    IEnumerable<ContentFile> AssetsBelow(string part)
    {
        foreach (string path in FilesBelow(part))
        {
            string source = FullPath(part, path), folder = Path.GetDirectoryName(source)!;
            // The marker file "ui/icons/atlas" yields the folder as "ui/icons" with the ending
            // ".atlas", and the other files right beside it are skipped. Elsewhere "ui/logo.png"
            // yields "ui/logo" and ".png". The rules file is no asset either.
            if (Path.GetFileName(path) == AtlasPacker.FileName) yield return new ContentFile(folder, Path.GetDirectoryName(path)!.Replace('\\', '/'), AtlasPacker.Ending);
            else if (source != RulesFile && !AtlasPacker.IsAtlas(folder)) yield return new ContentFile(source, Path.ChangeExtension(path, null), Path.GetExtension(path));
        }
    }

    void ReadRules()
    {
        try
        {
            // No rules file counts as an empty list of rules.
            ResDefine.SetPackABConfig(File.Exists(RulesFile) ? File.ReadAllText(RulesFile) : "[]");
        }
        catch (JsonException error)
        {
            _faults.Add(new TextPlace(RulesFile, (error as JsonReaderException)?.LineNumber ?? 1), error.Message);
        }
    }

    /// <summary>Empty for what is only there to work with.</summary>
    string BundleByRules(ContentFile file)
    {
        try
        {
            // An atlas is a folder in the content, so the rules see its path without the ending
            // that was made up for it.
            string path = file.Ending == AtlasPacker.Ending ? file.Path : file.Path + file.Ending;
            if (ResUtility.AnalyzeLocalPath(path, out string bundle, out _)) return bundle;

            _faults.Add(new TextPlace(file.Source, 1), "only scenes belong in this folder");
        }
        catch (ArgumentException)
        {
            _faults.Add(new TextPlace(file.Source, 1), $"no rule in {ResDefine.filePath} says which bundle this belongs to");
        }

        return "";
    }

    void Add(ContentFile file, string bundleName)
    {
        // Also the way out after a fault in BundleByRules: such a file is neither checked nor
        // packed.
        if (bundleName == "") return;
        // A model is not packed itself. Its parts come back through this method as files of the
        // same bundle.
        if (file.Ending == ModelPacker.Ending) { AddModel(file, bundleName); return; }

        if (!_bundles.TryGetValue(bundleName, out ContentBundle? bundle)) _bundles[bundleName] = bundle = new ContentBundle(bundleName);
        bundle.Files.Add(file);
        AssetKind[] kinds = [.. AssetKinds.Of(file.Ending)];
        // A file may be of several kinds and is then an asset of each, under the same path.
        foreach (AssetKind kind in kinds) Add(new ContentAsset(file.Path, kind, bundle));
        if (kinds.Length == 0) _faults.Add(new TextPlace(file.Source, 1), $"files ending in '{file.Ending}' are no assets");
        if (file.Ending != AtlasPacker.Ending) return;

        foreach (string picture in AtlasPacker.PicturesOf(file.Source))
        {
            // With the atlas given, ContentAssets notes the sprite even for texts of the same
            // bundle, because no file lies at the sprite's own path.
            Add(new ContentAsset($"{file.Path}/{Path.GetFileNameWithoutExtension(picture)}", AtlasPacker.SpriteKind, bundle, file.Path));
        }
    }

    void AddModel(ContentFile file, string bundleName)
    {
        if (ModelPacker.Read(file, _faults) is not { } model) return;

        foreach (ContentFile part in model.Assets) Add(part, bundleName);
        // Blocks takes a root whose children are the blocks, as a text file gives it, so the
        // single block is wrapped in one.
        _blocks.Add(new TextNode(NodeKind.Named, "", default) { Children = { model.Block } });
    }

    void Add(ContentAsset asset)
    {
        asset.Bundle.Assets.Add(asset);
        _assets.Add(asset);
    }

    /// <summary>Reads every text as the game will.</summary>
    internal void Check()
    {
        // Every asset and block is known by now, so texts may name things from any bundle,
        // whatever the order here.
        foreach (ContentBundle bundle in _bundles.Values)
        {
            foreach (ContentFile file in bundle.Files) Check(file, bundle);
        }

        // Each block by itself, also one that nobody uses
        var unused = new ContentBundle("");
        foreach (TextNode block in _blocks.All) CheckObjects(_blocks.LayInto(block), AssetKinds.TemplateEnding, unused);
    }

    void Check(ContentFile file, ContentBundle bundle)
    {
        if (file.Ending == AtlasPacker.Ending)
        {
            AtlasPacker.Check(file, _faults);
        }
        else if (file.Ending is AssetKinds.TemplateEnding or AssetKinds.SceneEnding)
        {
            TextNode laid = _blocks.LayInto(ReadText(file.Source));
            // ContentBundle.Pack writes this text in place of the source's. Without it, the file
            // would go out with its blocks not laid in.
            bundle.Laid[file] = TextPrinter.Print(laid);
            CheckObjects(laid, file.Ending, bundle);
        }
        else
        {
            var asset = new AssetFile(file.Source, file.Read, new ContentAssets(bundle, _assets, _faults), _faults);
            foreach (AssetKind kind in AssetKinds.Of(file.Ending)) kind.Check?.Invoke(asset);
        }
    }

    void CheckObjects(TextNode laid, string ending, ContentBundle bundle)
    {
        // The tree is given ready, so there are no bytes to read; the place still names the file
        // for faults.
        var asset = new AssetFile(laid.Place.File, () => [], new ContentAssets(bundle, _assets, _faults), _faults) { Tree = laid };
        foreach (AssetKind kind in AssetKinds.Of(ending)) kind.Check?.Invoke(asset);
    }

    /// <summary>All packaged files by their paths.</summary>
    internal SortedDictionary<string, byte[]> Pack()
    {
        SortedDictionary<string, byte[]> files = new(StringComparer.Ordinal);
        // Each bundle fills entries of its own, so only the shared dictionary needs the lock. The
        // costly packing stays outside it.
        Parallel.ForEach(_bundles.Values, bundle =>
        {
            byte[] packed = bundle.Pack(_faults);
            lock (files) files[bundle.FileName] = packed;
        });

        files[ResUtility.GetABPath(ResDefine.abDirName)] = PackManifest();
        if (File.Exists(RulesFile)) files[ResDefine.filePath] = File.ReadAllBytes(RulesFile);
        // Copied as they are. From here on, a path that is already taken is overwritten.
        foreach (string path in FilesBelow("files")) files[path] = File.ReadAllBytes(FullPath("files", path));
        // The other half of the constructor's choice: what a release has in its bundles lies loose
        // here, symbols included.
        if (!IsRelease())
            foreach (string path in FilesBelow(Module)) files[path] = File.ReadAllBytes(FullPath(Module, path));

        const string MatchLogic = "../matchlogic";
        var scripts = FilesBelow(MatchLogic).Where(p => p.EndsWith(".py", StringComparison.Ordinal)).ToDictionary(p => p, p => File.ReadAllBytes(FullPath(MatchLogic, p)));
        // Without any script there is no archive at all, rather than an empty one.
        if (scripts.Count > 0) files["PythonRes/logic.fls"] = ZipWriter.Write("", scripts);
        return files;
    }

    byte[] PackManifest()
    {
        var root = new TextNode(NodeKind.Named, "", default);
        foreach (ContentBundle bundle in _bundles.Values)
        {
            var node = new TextNode(NodeKind.Named, Path.GetFileName(bundle.FileName), default);
            // Lists indirect needs too: if A needs B and B needs C, A's node has both, and a
            // reader need not follow the chain.
            foreach (ContentBundle needed in bundle.AllNeeds()) node.Children.Add(new TextNode(NodeKind.Item, Path.GetFileName(needed.FileName), default));
            root.Children.Add(node);
        }

        byte[] text = Encoding.UTF8.GetBytes(TextPrinter.Print(root));
        return ZipWriter.Write(ResDefine.abDirName, [new("AssetBundleManifest.manifest", text)]);
    }
}
