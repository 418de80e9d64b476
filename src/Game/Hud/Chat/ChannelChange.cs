namespace Dawnmere.Game;

/// <summary>Shows the current chat channel and lets the player choose another one.</summary>
public class ChannelChange : UserControl
{
    private const int WorldChannel = 1;
    private const int CrossServerChannel = 7;

    private static readonly string[] ChannelNames = ["附近", "世界", "血盟", "队伍", "私聊", "", "", "跨服"];
    private static readonly string[] ButtonNames = ["附近 /s", "世界 /w", "血盟 /g", "队伍 /t", "私聊 /"];

    /// <summary>Called with the selected channel.</summary>
    public DPSelectedItemEventHandler? DPSelectedItem;

    /// <summary>Opens and closes the list of channels.</summary>
    public UISprite ChannelType = null!;
    public int TypeID;
    public GButton NearbyBtn = null!, WorldBtn = null!, BHBtn = null!, TeamBtn = null!, PriBtn = null!;
    public SceneObject Channel = null!;
    public UILabel ChannelLab = null!;

    /// <summary>Highlights of the buttons, in the same order.</summary>
    public List<UISprite> BtnBak = [];

    public override void InitializeComponent()
    {
        GButton[] buttons = [NearbyBtn, WorldBtn, BHBtn, TeamBtn, PriBtn];
        for (var i = 0; i < buttons.Length; i++)
        {
            var channel = i;
            buttons[i].Text = Global.GetLang(ButtonNames[i]);
            buttons[i].MouseLeftButtonUp += (_, _) => SelectChannel(channel);
        }
        ChannelLab.text = Global.GetLang(ChannelNames[CrossServerExpeditionUtils.IsInCrossServerMap(false) ? CrossServerChannel : 0]);
        UIEventListener.Get(ChannelType.Host).onClick += _ => ToggleList();
    }

    /// <summary>Closes the list of channels.</summary>
    public void VisibleChannel() => Channel.SetActive(false);

    public void SetChangeChannelType(int index)
    {
        if (index == WorldChannel && Global.IsKuaFuHuoDongMapSceneUIClass()) index = CrossServerChannel;
        if (ChannelNames.ElementAtOrDefault(index) is { Length: > 0 } name) ChannelLab.text = Global.GetLang(name);
    }

    public void SetSelectState(int type)
    {
        for (var i = 0; i < BtnBak.Count; i++) BtnBak[i].Host.SetActive(i == type);
    }

    public void OpenChannel(int index)
    {
    }

    private void ToggleList()
    {
        if (CrossServerExpeditionUtils.IsInCrossServerMap(true))
            return;
        if (Global.IsKuaFuHuoDongMapSceneUIClass())
        {
            Super.HintMainText(Global.GetLang("跨服副本中该功能屏蔽"));
            return;
        }
        Channel.SetActive(!Channel.ActiveSelf);
        if (Channel.ActiveSelf) SetSelectState(TypeID);
    }

    private void SelectChannel(int channel)
    {
        VisibleChannel();
        TypeID = channel;
        SetChangeChannelType(channel);
        DPSelectedItem?.Invoke(this, new DPSelectedItemEventArgs { ID = channel });
    }
}
