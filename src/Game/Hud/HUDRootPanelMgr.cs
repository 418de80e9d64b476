using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Holds what floats over the world: it goes out of sight while a window shows a scene of its own.</summary>
public sealed class HUDRootPanelMgr : Behaviour
{
    private const string DamageNumbersPath = "UIResources/Prefabs/UI/Damage/HUDDamgaeInfoPanel.prefab";

    private SceneObject? _damageNumbers;
    private bool _wasRequested;

    public static HUDRootPanelMgr? Instance { get; private set; }

    /// <summary>Adds it to an interface, behind everything else in it.</summary>
    public static HUDRootPanelMgr Create(SceneObject root) =>
        new SceneObject("HUD", root) { Layer = root.Layer }.AddComponent<HUDRootPanelMgr>();

    /// <summary>Listens again after somebody has sent all listeners away.</summary>
    public void RegisterUIEvent()
    {
        UIEventCenter.Instance.RegisterObserver(EventType.UISceneManagerChanged, HideTitle);
        UIEventCenter.Instance.RegisterObserver(EventType.ShowUIPopView, ShowSpeechBubble);
    }

    /// <summary>Loads the numbers of damage and gain. Where they are missing the game goes on without, and asks once.</summary>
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

    /// <summary>The hero has left the world: what he was still to read of it floats over no login.</summary>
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

    /// <summary>Hides all of it, or shows it again.</summary>
    public void HideTitle(EventObject e) => Host.SetActive(e is DefaultEventObject { Param: [true, ..] });
}
