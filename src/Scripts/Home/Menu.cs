namespace Dawnmere.Scripts.Home;

/// <summary>The round buttons in the corner: one for each window.</summary>
public sealed class Menu : Behaviour
{
    public GButton Hero = null!, Bag = null!, Options = null!, LogOut = null!;

    protected override void OnStarted()
    {
        Bind(Hero, Key.C, UIDefine.eCharactor);
        Bind(Bag, Key.B, UIDefine.eBackPack);
        Keys.Add(Key.H, static () => GameInstance.Game.SpriteHorse(Global.Data.roleData is { HorseDbID: > 0 } ? HorseCmds.Off : HorseCmds.On));
        Options.OnClick = static _ => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        LogOut.OnClick = static _ => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("退出登录"), Global.GetLang("确定要回到登录界面吗？"), static (answer, _) =>
        {
            if (answer == 0) Super.BackToLogin();
        });
    }

    private static void Bind(GButton button, Key key, UIDefine window)
    {
        button.OnClick = _ => Switch(window);
        Keys.Add(key, () => Switch(window));
    }

    private static void Switch(UIDefine window)
    {
        if (UIManager.Instance.UIIsOpen(window)) UIManager.Close(window);
        else UIManager.Instance.OpenUI(window);
    }
}
