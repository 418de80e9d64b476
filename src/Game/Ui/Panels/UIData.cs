namespace UI;

/// <summary>The layer that a panel opens on. Upper layers cover lower ones.</summary>
public enum UILayer { Normal, Top }

/// <summary>Settings of a panel: its template, classes and behaviour.</summary>
public class UIData
{
    public const int UI_MASK_FULLSCREEN = 1;

    /// <summary>A closed panel is cached and reused.</summary>
    public const int UI_MASK_CACHE = 1 << 4;

    /// <summary>Only one panel of this type can be open.</summary>
    public const int UI_MASK_SINGLE = 1 << 8;

    /// <summary>No backdrop: the scene is not dimmed, and a click beside the panel does not close it.</summary>
    public const int UI_MASK_HIDE_BACKGROUND = 1 << 12;

    /// <summary>The panel shows whole characters, so nameplates are hidden.</summary>
    public const int UI_MASK_EVENT_3DUI = 1 << 16;

    /// <summary>The template is always loaded from the package, never downloaded.</summary>
    public const int UI_MASK_FORCE_LOCAL = 1 << 20;

    /// <summary>Panels that a full-screen panel has hidden stay hidden while this one is open above them.</summary>
    public const int UI_MASK_HideOther = 1 << 24;

    /// <summary>A blurred screenshot is shown behind the panel.</summary>
    public const int UI_MASK_BlurBak = 1 << 28;

    public const string UI_PRE_MODELE_PATH = "UIResources/Prefabs/UI/{0}/{1}.prefab";
    public const string UI_PRE_PATH = "UIResources/Prefabs/UI/{0}.prefab";

    public string path;
    public string resFolder = "";
    public int define;
    public UILayer layer;
    public Type panelType;
    public Type logicType = typeof(DefaultLogic);

    /// <summary>Colour of the backdrop. A transparent colour means no backdrop.</summary>
    public Color color = Color.Black;
    public int mask;

    /// <summary>Distance in z to the window behind it.</summary>
    public int zOffset = 300;

    public int depthOffset = 100;

    /// <summary>For script panels: the parts of the class's full name.</summary>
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
