namespace Dawnmere.Play.Gallery;

/// <summary>A dialog with two texts, a check box and a countdown. Arguments leave parts out: "long question more tick time".</summary>
public sealed class ChoiceDialogScene : GameWindowScene
{
    public override string Name => "long question";

    public override void TryOut() => OpenWindows();

    protected override void OpenWindows() => Super.ShowMessageBoxExMiddle(Global.GetLang("提示"),
        StrExt.Format(Global.GetLang("您正处在非WIFI环境，进入游戏后会自动下载游戏需求资源({0}MB)。是否继续进行游戏？"), "24.5"),
        Arguments.Contains("more") ? "" : Global.GetLang("尊敬的用户，由于您使用超过两个APP账号进行充值，当前账号已被锁；您可以通过申诉来解锁账号，我们将尽快为您解决!"),
        Arguments.Contains("time") ? 0 : 30, !Arguments.Contains("tick"), null, null, Global.GetLang("继续游戏"), Global.GetLang("退出游戏"));
}
