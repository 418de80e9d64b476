/*
 * Builds the chat channel selector, the chat lock and an announcement entry from bare widgets
 * below Top and checks how they react. Clicks are made by calling a widget's onClick delegate or
 * Press, so neither pointer nor collider takes part. Results are read from labels, sprite names,
 * active flags and the DPSelectedItem event, whose handlers write to locals of the test.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Channel list and lock of the chat, and entries of the announcement board.</summary>
public sealed class ChatControlTests : ControlTestBase
{
    [Theory]
    [InlineData(0, "附近")]
    [InlineData(4, "私聊")]
    [InlineData(7, "跨服")]
    [InlineData(5, "-")]
    [InlineData(-1, "-")]
    public void Channel_button_shows_the_channel_name(int channel, string name)
    {
        var selector = CreateSelector();
        // The dash marks an untouched label: ids 5 and -1 have no channel name and must leave it
        // there.
        selector.ChannelLab.text = "-";
        selector.SetChangeChannelType(channel);
        Assert.Equal(name, selector.ChannelLab.text);
    }

    [Fact]
    public void Channel_is_selected_from_the_opened_list()
    {
        var selector = CreateSelector();
        // Starts at -1 because 0 is the id of a channel and could not be told from "no event".
        var selected = -1;
        selector.DPSelectedItem += (_, e) => selected = e.ID;
        UIEventListener.Get(selector.ChannelType.Host).onClick!(selector.ChannelType.Host);
        Assert.True(selector.Channel.ActiveSelf);
        // Nothing has been chosen yet, so only the background of the first channel is lit.
        Assert.Equal([true, false, false, false, false], selector.BtnBak.Select(static bak => bak.Host.ActiveSelf));
        selector.WorldBtn.Press();
        // One press has four effects: the event carries id 1, TypeID follows, the label takes the
        // name and the list closes.
        Assert.Equal((1, 1, "世界", false), (selected, selector.TypeID, selector.ChannelLab.text, selector.Channel.ActiveSelf));
    }

    [Fact]
    public void Chat_lock_reports_only_opening_by_a_click()
    {
        var reports = 0;
        var chatLock =
            Widget<UISprite>("lock").Host.AddComponent(new ChatLock
            {
                LockBtn = Widget<UISprite>("knob"),
                LockBak = Widget<UISprite>("track"),
                LockClose = Widget<UISprite>("sign")
            });
        // Counts only events with ShowFlagUpdate set, so an event without it passes unnoticed
        // here.
        chatLock.DPSelectedItem += (_, e) => reports += e.ShowFlagUpdate ? 1 : 0;
        // Opening by code changes the sprite but adds no report. The first click then closes the
        // lock, still 0, and the second opens it, which gives 1.
        chatLock.IsOpenInfo(true);
        Assert.Equal((0, "Talk_Button_KaiSuo"), (reports, chatLock.LockClose.spriteName));
        Click();
        Assert.Equal((0, false, "Talk_Button_Suo"), (reports, chatLock.IsOpen, chatLock.LockClose.spriteName));
        Click();
        Assert.Equal((1, true), (reports, chatLock.IsOpen));

        void Click() => UIEventListener.Get(chatLock.LockBak.Host).onClick!(chatLock.LockBak.Host);
    }

    [Theory]
    [InlineData(1, 33)]
    [InlineData(0, -17)]
    public void Announcement_height_is_the_sum_of_its_lines(int title, int padding)
    {
        var item = new SceneObject("item", Top)
            .AddComponent(new GongGaoItem
            {
                lblTitle = Widget<UILabel>("title"),
                lblContent = Widget<UILabel>("line"),
                obj = new SceneObject("lines", Top)
            });
        (item.lblContent.overflowMethod, item.lblContent.width) = (UIOverflow.ResizeHeight, 400);
        // A first line with Title 1 goes to lblTitle, which is outside obj, so two labels remain
        // below obj instead of three. "x" is no colour and makes the last label fully transparent.
        GonggaoVO[] lines = [new() { Title = title, Size = 20, Text = "One" }, new() { Size = 16, Text = "Two", Color = "3B2A18" },
            new() { Size = 30, Text = "Three", Color = "x" }];
        var height = item.SetData([.. lines]);
        var labels = item.obj.GetComponentsInChildren<UILabel>().ToList();
        Assert.Equal(title == 1 ? 2 : 3, labels.Count);
        // Only labels below obj are summed. With a title, its share of the height is therefore
        // part of the 33.
        Assert.Equal(labels.Sum(static label => label.height) + padding, height);
        Assert.Equal((title == 1, 0f), (item.lblTitle.Host.ActiveSelf, labels[^1].color.A));
    }

    private ChannelChange CreateSelector()
    {
        GButton[] buttons = [.. Enumerable.Range(0, 5)
            .Select(index => Widget<UISprite>($"button{index}").Host.AddComponent(new GButton { Label = Widget<UILabel>("caption") }))];
        var list = new SceneObject("list", Top);
        // Hidden at first, so that an active list proves that the click opened it.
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
            BtnBak = [.. Enumerable.Range(0, 5).Select(index => Widget<UISprite>($"bak{index}"))],
        });
    }

    private T Widget<T>(string name) where T : UIWidget, new() => new SceneObject(name, Top).AddComponent<T>();
}
