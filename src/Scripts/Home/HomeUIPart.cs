namespace Dawnmere.Scripts.Home;

/// <summary>The screen of the world: it only holds the pieces, each of which knows its own business.</summary>
public sealed class HomeUIPart : DefaultPanel
{
    public GButton OptionsBtn = null!, LogOutBtn = null!;

    public override void OpenSound()
    {
    }

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        OptionsBtn.OnClick = static _ => UIManager.Instance.OpenUI(UIDefine.eSystemSettingPart);
        LogOutBtn.OnClick = static _ => UIMessageBoxMgr.ShowMessageBox(1, Global.GetLang("退出登录"), Global.GetLang("确定要回到登录界面吗？"), static (answer, _) =>
        {
            if (answer == 0) Super.BackToLogin();
        });
    }
}
