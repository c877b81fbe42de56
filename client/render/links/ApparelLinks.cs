using Engine;

public enum Hair { MW1 = 1, MW2 = 2, BZ1 = 10, FS1 = 20, FS2 = 21, DM1 = 30 }

[Stored]
public class HairBlock
{
    public Hair type;
    public Renderer? renderer;
}

public class ApparelLink : Component
{
    public List<HairBlock> hairBlocks = [];
}

/// <summary>The cameras that show a piece of apparel from near.</summary>
public class ApparelPreviewCamLink : Component
{
    [Stored]
    public class VirtualCamLink
    {
        public string name = "";
        public List<int> apparelKeys = [];
        public VirtualCamera? virtualCam;
        int m_ApparelFlag = -1;

        /// <summary>All keys as one set of bits, as they were at the first call.</summary>
        public int GetApparelFlag() => m_ApparelFlag >= 0 ? m_ApparelFlag : m_ApparelFlag = apparelKeys.Aggregate(0, (all, key) => all | key);
    }

    public VirtualCamera? defaultCam;
    public List<VirtualCamLink> camLinks = [];
}

public enum MatType { Low_Battle, Height_UI }

[Stored]
public class MatItem
{
    public MatType type;
    public Material?[] mat = [];
}

[Stored]
public class MatLinkUnit
{
    public Renderer? targetRenderer;
    public List<MatItem> mats = [];
}

/// <summary>The materials that renderers have in a match, and in the interface.</summary>
public class MaterialLink : Component
{
    public List<MatLinkUnit> links = [];
}
