namespace Dawnmere.Game;

/// <summary>Asks for an invitation code, which some servers require to create a character. The server checks the code.</summary>
public class InviteActivityMessageBoxPart : DefaultPanel
{
    private const int PlaceholderText = 5029007;
    private const int CodeMissingText = 5029016;

    public GButton CloseBtn = null!, ParseBtn = null!, CancleBtn = null!, OkBtn = null!;
    public TextBox KeyTxt = null!;
    public UILabel Title = null!;

    /// <summary>Called with true and the code if it was accepted. Called with false and "" if the dialog was closed, or "1" if it was
    /// cancelled.</summary>
    [NotSerialized] public Action<bool, string>? m_Callback;

    protected override void InitializeComponent()
    {
        Title.text = Global.GetLang("邀请码");
        KeyTxt.placeholder = LangVO.GetContent(PlaceholderText);
        OkBtn.Text = Global.GetLang("确定");
        CancleBtn.Text = Global.GetLang("取消");
        ParseBtn.Text = Global.GetLang("粘贴");
        OkBtn.OnClick = _ => SubmitCode();
        ParseBtn.OnClick = _ => KeyTxt.Text = Clipboard.Text;
        CancleBtn.OnClick = _ => Finish(false, "1");
        CloseBtn.OnClick = _ => Finish(false, "");
    }

    public override void OnEnter(object?[] args)
    {
        m_Callback = args.ElementAtOrDefault(0) as Action<bool, string>;
        FocusInput(KeyTxt);
    }

    public static void Query(string key)
    {
        Super.ShowNetWaiting();
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_QUERY_CANUSE_INVITECODE, key);
    }

    /// <summary>Handles the server's answer, "result:code". If the code was rejected, the dialog stays open for another try.</summary>
    public void Recv(SVSocketConnectEventArgs e)
    {
        Super.HideNetWaiting();
        if (e.SVFields is not { Length: >= 2 } fields)
            return;
        var result = Global.SafeConvertToInt32(fields[0]);
        if (result > 0)
            Finish(true, fields[1]);
        else
            ShowHint(ServerErrorCodeVO.GetResultLang((int)TCPGameServerCmds.CMD_SPR_QUERY_CANUSE_INVITECODE, result));
    }

    private void SubmitCode()
    {
        if (KeyTxt.Text.Length > 0)
            Query(KeyTxt.Text);
        else
            ShowHint(LangVO.GetContent(CodeMissingText));
    }

    private void Finish(bool isAccepted, string code)
    {
        var callback = m_Callback;
        m_Callback = null;
        SafeInvoke.Run(() => callback?.Invoke(isAccepted, code));
        Close();
    }

    private static void ShowHint(string text) => UIMessageBoxMgr.ShowMessageBox(0, Global.GetLang("提示"), text, null);
}
