using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Parent of everything that floats over the game world, such as nameplates and damage numbers. It can be hidden, for example
/// while a window shows a 3D scene of its own.</summary>
public sealed class HUDRootPanelMgr : Behaviour
{
    private const string DamageNumbersPath = "UIResources/Prefabs/UI/Damage/HUDDamgaeInfoPanel.prefab";

    private SceneObject? _damageNumbers;
    private bool _wasRequested;

    public static HUDRootPanelMgr? Instance { get; private set; }

    /// <summary>Creates the object as a child of the interface's root.</summary>
    public static HUDRootPanelMgr Create(SceneObject root) =>
        new SceneObject("HUD", root) { Layer = root.Layer }.AddComponent<HUDRootPanelMgr>();

    /// <summary>Subscribes to its events. Call it again after all listeners were cleared.</summary>
    public void RegisterUIEvent()
    {
        UIEventCenter.Instance.RegisterObserver(EventType.UISceneManagerChanged, HideTitle);
        UIEventCenter.Instance.RegisterObserver(EventType.ShowUIPopView, ShowSpeechBubble);
    }

    /// <summary>Loads the damage and gain numbers. If they are missing, the game runs without them and does not try again.</summary>
    public void LoadDamageInfoManager()
    {
        if (_damageNumbers.Exists() || _wasRequested)
            return;
        _wasRequested = true;
        if (GameLoader.Instance.LoadAssetSync(DamageNumbersPath) is not SceneObject panel)
            return;
        _damageNumbers = panel;
        _wasRequested = false;
        panel.Transform.SetParent(Transform, keepWorld: false);
    }

    /// <summary>Called when the player leaves the game world. Removes damage numbers and messages, so that they do not appear over the
    /// login screen.</summary>
    public void LeaveWorld()
    {
        GameLoader.Instance.UnLoad(_damageNumbers);
        _damageNumbers = null;
        Toasts.RemoveAll();
    }

    protected override void OnCreated() => Instance = this;

    protected override void OnEnabled() => RegisterUIEvent();

    protected override void OnDestroyed()
    {
        UIEventCenter.Instance.UnRegisterObserver(EventType.UISceneManagerChanged, HideTitle);
        UIEventCenter.Instance.UnRegisterObserver(EventType.ShowUIPopView, ShowSpeechBubble);
        LeaveWorld();
        if (Instance == this)
            Instance = null;
    }

    private void ShowSpeechBubble(EventObject e)
    {
        if (e is DefaultEventObject { Param: [UIPopViewData text, ..] }) PopText.Show(Host, text);
    }

    /// <summary>Shows or hides everything below this object.</summary>
    public void HideTitle(EventObject e) => Host.SetActive(e is DefaultEventObject { Param: [true, ..] });
}
