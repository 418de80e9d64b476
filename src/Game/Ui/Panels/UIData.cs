namespace UI;

/// <summary>The layer that a panel opens on; upper layers cover lower ones.</summary>
public enum UILayer { Normal, Top }

/// <summary>How one panel opens: where its template lies, which classes drive it and how it behaves.</summary>
public class UIData
{
    public const int UI_MASK_FULLSCREEN = 1;

    /// <summary>A closed panel is kept and used again.</summary>
    public const int UI_MASK_CACHE = 1 << 4;

    /// <summary>There is one at most.</summary>
    public const int UI_MASK_SINGLE = 1 << 8;

    /// <summary>Nothing dims the scene, no click beside it closes it, and the scene stays on.</summary>
    public const int UI_MASK_HIDE_BACKGROUND = 1 << 12;

    /// <summary>It shows whole characters: the names over heads are hidden.</summary>
    public const int UI_MASK_EVENT_3DUI = 1 << 16;

    /// <summary>Its template comes from the package, never from the server.</summary>
    public const int UI_MASK_FORCE_LOCAL = 1 << 20;

    /// <summary>It covers what lies below, so that closing it shows that again.</summary>
    public const int UI_MASK_HideOther = 1 << 24;

    /// <summary>A blurred picture of the screen lies behind it.</summary>
    public const int UI_MASK_BlurBak = 1 << 28;

    public const string UI_PRE_MODELE_PATH = "UIResources/Prefabs/UI/{0}/{1}.prefab";
    public const string UI_PRE_PATH = "UIResources/Prefabs/UI/{0}.prefab";

    public string path;
    public string resFolder = "";
    public int define;
    public UILayer layer;
    public Type panelType;
    public Type logicType = typeof(DefaultLogic);

    /// <summary>What dims the scene behind the panel; a clear colour dims nothing.</summary>
    public Color color = Color.Black;
    public int mask;

    /// <summary>How far before the window below it lies.</summary>
    public int zOffset = 300;

    public int depthOffset = 100;

    /// <summary>For a panel of the scripts: the parts of its class's full name.</summary>
    public string[]? mHotfixPrefabPath;

    public UIData(string resFolder, Type panelType, Type logicType, int mask, int z, bool isHotfix = false)
        : this(resFolder, panelType, logicType, mask, isHotfix)
    {
        if (!isHotfix)
            zOffset = z;
    }

    public UIData(string resFolder, Type panelType, Type logicType, int mask, bool isHotfix = false)
        : this(resFolder, panelType.Name, mask)
    {
        this.logicType = logicType;
        if (isHotfix)
            mHotfixPrefabPath = panelType.FullName!.Split('.');
        else
            this.panelType = panelType;
    }

    public UIData(Type panelType, Type logicType, int mask)
    {
        path = string.Format(UI_PRE_PATH, panelType.Name);
        this.panelType = panelType;
        this.logicType = logicType;
        this.mask = mask;
    }

    public UIData(string resFolder, string panelName, int mask = 0)
    {
        path = string.Format(UI_PRE_MODELE_PATH, resFolder, panelName);
        this.resFolder = resFolder;
        panelType = typeof(HotfixPanel);
        this.mask = mask;
    }

    public bool Has(int bits) => (mask & bits) != 0;
}
