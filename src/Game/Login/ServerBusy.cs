namespace Dawnmere.Game;

/// <summary>Shows that both the server and its queue are full. Kept for the scripts.</summary>
public sealed class ServerBusy : UserControl
{
    public UILabel title = null!, textField = null!;
    public GButton okBtn = null!, closeBtn = null!;

    [NotSerialized] public EventHandler? buttonClick;

    public string? Title { set => title.text = value ?? ""; }

    public string? TextFiled { set => textField.text = value ?? ""; }

    /// <summary>Returns null, with an error in the log, if the package has no template for it.</summary>
    public static ServerBusy? Open(EventHandler onClose)
    {
        if (UIRoot.list is not [var root, ..]
            || GameLoader.Instance.LoadForceLocalUIFullPathSync("Prefabs/UI/Login/ServerBusy") is not SceneObject created)
            return null;
        created.Transform.SetParent(root.Transform, keepWorld: false);
        var window = created.GetComponent<ServerBusy>()!;
        window.buttonClick = onClose;
        return window;
    }

    public override void InitializeComponent()
    {
        base.InitializeComponent();
        okBtn.Text = Global.GetLang("取消");
        okBtn.OnClick = closeBtn.OnClick = _ => buttonClick?.Invoke(this, EventArgs.Empty);
        Title = Global.GetLang("提示");
        TextFiled = Global.GetLang("服务器排队人数已达上限，请稍后再试！");
    }
}
