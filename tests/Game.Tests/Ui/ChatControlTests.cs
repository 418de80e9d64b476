using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>The switches of the chat, and the blocks of the notice board.</summary>
public sealed class ChatControlTests : ControlStage
{
    [Theory]
    [InlineData(0, "附近")]
    [InlineData(4, "私聊")]
    [InlineData(7, "跨服")]
    [InlineData(5, "-")]
    [InlineData(-1, "-")]
    public void A_channel_has_its_name(int channel, string name)
    {
        var change = Channels();
        change.ChannelLab.text = "-";
        change.SetChangeChannelType(channel);
        Assert.Equal(name, change.ChannelLab.text);
    }

    [Fact]
    public void The_list_of_channels_opens_and_one_is_chosen()
    {
        var change = Channels();
        var chosen = -1;
        change.DPSelectedItem += (_, e) => chosen = e.ID;
        UIEventListener.Get(change.ChannelType.Host).onClick!(change.ChannelType.Host);
        Assert.True(change.Channel.ActiveSelf);
        Assert.Equal([true, false, false, false, false], change.BtnBak.Select(static bak => bak.Host.ActiveSelf));
        change.WorldBtn.Press();
        Assert.Equal((1, 1, "世界", false), (chosen, change.TypeID, change.ChannelLab.text, change.Channel.ActiveSelf));
    }

    [Fact]
    public void The_lock_tells_only_when_the_player_opens_it()
    {
        var told = 0;
        var chatLock =
            Widget<UISprite>("lock").Host.AddComponent(new ChatLock
            {
                LockBtn = Widget<UISprite>("knob"),
                LockBak = Widget<UISprite>("track"),
                LockClose = Widget<UISprite>("sign")
            });
        chatLock.DPSelectedItem += (_, e) => told += e.ShowFlagUpdate ? 1 : 0;
        chatLock.IsOpenInfo(true);
        Assert.Equal((0, "Talk_Button_KaiSuo"), (told, chatLock.LockClose.spriteName));
        Click();
        Assert.Equal((0, false, "Talk_Button_Suo"), (told, chatLock.IsOpen, chatLock.LockClose.spriteName));
        Click();
        Assert.Equal((1, true), (told, chatLock.IsOpen));

        void Click() => UIEventListener.Get(chatLock.LockBak.Host).onClick!(chatLock.LockBak.Host);
    }

    [Theory]
    [InlineData(1, 33)]
    [InlineData(0, -17)]
    public void An_announcement_is_as_high_as_its_lines(int title, int more)
    {
        var item = new SceneObject("item", Top)
            .AddComponent(new GongGaoItem { lblTitle = Widget<UILabel>("title"), lblContent = Widget<UILabel>("line"),
                obj = new SceneObject("lines", Top) });
        (item.lblContent.overflowMethod, item.lblContent.width) = (UIOverflow.ResizeHeight, 400);
        GonggaoVO[] lines = [new() { Title = title, Size = 20, Text = "One" }, new() { Size = 16, Text = "Two", Color = "3B2A18" },
            new() { Size = 30, Text = "Three", Color = "x" }];
        var height = item.SetData([.. lines]);
        var labels = item.obj.GetComponentsInChildren<UILabel>().ToList();
        Assert.Equal(title == 1 ? 2 : 3, labels.Count);
        Assert.Equal(labels.Sum(static label => label.height) + more, height);
        Assert.Equal((title == 1, 0f), (item.lblTitle.Host.ActiveSelf, labels[^1].color.A));
    }

    private ChannelChange Channels()
    {
        GButton[] buttons = [.. Enumerable.Range(0, 5)
            .Select(place => Widget<UISprite>($"button{place}").Host.AddComponent(new GButton { Label = Widget<UILabel>("caption") }))];
        var list = new SceneObject("list", Top);
        list.SetActive(false);
        return new SceneObject("channel", Top).AddComponent(new ChannelChange
        {
            ChannelType = Widget<UISprite>("type"),
            ChannelLab = Widget<UILabel>("name"),
            Channel = list,
            NearbyBtn = buttons[0],
            WorldBtn = buttons[1],
            BHBtn = buttons[2],
            TeamBtn = buttons[3],
            PriBtn = buttons[4],
            BtnBak = [.. Enumerable.Range(0, 5).Select(place => Widget<UISprite>($"bak{place}"))],
        });
    }

    private T Widget<T>(string name) where T : UIWidget, new() => new SceneObject(name, Top).AddComponent<T>();
}
