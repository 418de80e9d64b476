using System.Diagnostics.CodeAnalysis;

namespace UI;

/// <summary>The settings of all panels, by number and by class.</summary>
public class UIDataSetting
{
    private readonly Dictionary<int, UIData> _byId = [];
    private readonly Dictionary<Type, UIData> _byType = [];

    public UIDataSetting() => SetupData();

    public Dictionary<int, UIData> UIDatas => _byId;

    /// <summary>Returns the latest settings registered for a class. Script panels share one class, so they can only be found by
    /// number.</summary>
    public bool TryGetUIData(Type type, [NotNullWhen(true)] out UIData? data) => _byType.TryGetValue(type, out data);

    public bool TryGetUIData(int id, [NotNullWhen(true)] out UIData? data) => _byId.TryGetValue(id, out data);

    /// <summary>Adds or replaces the settings for a number.</summary>
    public void Add(int id, UIData data)
    {
        data.define = id;
        _byId[id] = data;
        _byType[data.panelType] = data;
    }

    /// <summary>Adds the settings, unless the number is already in use.</summary>
    public void Add(int id, UIData data, Color color)
    {
        data.define = id;
        if (_byId.ContainsKey(id))
        {
            OBDebug.LogError($"Panel {id} is already registered");
            return;
        }
        data.color = color;
        Add(id, data);
    }

    public void Add(int id, UIData data, Color color, int z)
    {
        data.color = color;
        data.zOffset = z;
        Add(id, data);
    }

    public void Add(int id, UIData data, Color color, UILayer layer)
    {
        data.color = color;
        data.layer = layer;
        Add(id, data);
    }

    public void Add(int id, UIData data, Color color, int z, UILayer layer)
    {
        data.layer = layer;
        Add(id, data, color, z);
    }

    /// <summary>Registers the panels that are needed before scripts are loaded.</summary>
    public void SetupData()
    {
        const int full = UIData.UI_MASK_FULLSCREEN, single = UIData.UI_MASK_SINGLE, local = UIData.UI_MASK_FORCE_LOCAL,
            cache = UIData.UI_MASK_CACHE, blur = UIData.UI_MASK_BlurBak;
        Add((int)UIDefine.eLoadingGame, Row<LoadingGame>("LoadingGame", full | single));
        Add((int)UIDefine.eUpdateGame, Row<UpdateGame>("UpdateGame", full | local));
        Add((int)UIDefine.eCheckingUpdateGame, Row<CheckingUpdateGame>("CheckingUpdateGame", single | local), Backdrop(0));
        Add((int)UIDefine.ePlatformUserLogin, Row<PlatformUserLogin>("Login", 0), Backdrop(0));
        Add((int)UIDefine.eLoadingMap, Row<LoadingMap>("LoadingMap", full | cache), Backdrop(1), UILayer.Top);
        Add((int)UIDefine.eMessageBox, Row<MyMessageBoxPart>("MessageBox", blur), Backdrop(0.5f), 600);
        Add((int)UIDefine.eRoleSelector, Row<RoleSelector>("RoleManager", single), Backdrop(0));
        Add((int)UIDefine.eRoleCreator, Row<RoleCreator>("RoleManager", 0), Backdrop(0));
        Add((int)UIDefine.eDeleteRolePart, Row<DeleteRolePart>("RoleManager", blur), Backdrop(0.5f));
        Add((int)UIDefine.eRoleChangeNamePart, Row<RoleChangeNamePart>("RoleManager", blur), Backdrop(0.5f));
        Add((int)UIDefine.InviteActivityMessageBoxPart, Row<InviteActivityMessageBoxPart>("RoleManager", blur), Backdrop(0.5f));
        Add((int)UIDefine.eGonggaoPart, Row<GonggaoPart>("GongGao", single), Backdrop(0.7f));
        Add((int)UIDefine.TestCodePart, Row<TestCodePart>("Common", single), Backdrop(0.7f));
        Add((int)UIDefine.AndroidMobileSetting, Row<AndroidMobileSettingPart>("Common", single), Backdrop(0.7f));
        Add((int)UIDefine.eXuanFuPart, Row<XuanFuPart>("XuanFuPart", single), Backdrop(0.5f));
        Add((int)UIDefine.AgeTip, Row<AgeTip>("AgeTip", single), Backdrop(0.7f));
    }

    /// <summary>Registers the panels that <see cref="SetupData"/> leaves out. Scripts that create a register of their own do not get
    /// them.</summary>
    public void AddGamePanels()
    {
        Add((int)UIDefine.eSystemSettingPart, Row<SystemSettingPart>("SystemSetting", UIData.UI_MASK_BlurBak | UIData.UI_MASK_SINGLE),
            Backdrop(0.5f));
        Add((int)UIDefine.UserLogin, Row<UserLogin>("Login", UIData.UI_MASK_SINGLE), Backdrop(0));
        Add((int)UIDefine.eWaitingQueue, Row<WaitingQueue>("Login", UIData.UI_MASK_SINGLE), Backdrop(0.5f));
    }

    private static UIData Row<T>(string folder, int mask) where T : BasePanel => new(folder, typeof(T), typeof(DefaultLogic), mask);

    private static Color Backdrop(float alpha) => new(0, 0, 0, alpha);
}
