/*
 * Builds a screen of buttons, toggles, sliders, bars, text inputs and a scrolling list.
 * BuildContent lays out the sections, and small methods assemble each working control from sprites
 * and a behaviour component on the same host. AddTextInput records its boxes in _inputs, and
 * Update reads that list each frame to show which one is selected. InitialFocus is set while
 * building and used up by the first Update.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>All widget controls. They work; the states that need the pointer are also shown as static sprites.</summary>
public sealed class ControlScene : WidgetScene
{
    /// <summary>
    /// Pairs each input with its background, because Update changes the sprite of the one by the
    /// state of the other.
    /// </summary>
    private readonly List<(UISprite Box, UITextInput Input)> _inputs = [];

    public override string Name => "controls";

    protected override void BuildContent()
    {
        AddTitle("Controls  控件");
        AddButtons();

        AddText("Toggles", Root, 40, 270, 14, Muted);
        for (var i = 0; i < 3; i++)
        {
            // The check boxes pass group 0 and two of them start on. The radio buttons share group
            // 1, so only the first may start on.
            AddToggle("check_", 40, 296 + i * 40, $"Music {i + 1} 音乐", 0, i != 1);
            AddToggle("radio_", 220, 296 + i * 40, $"Choice {i + 1} 选项", 1, i == 0);
        }

        AddText("Sliders and bars", Root, 420, 270, 14, Muted);
        AddSlider(420, 300, 0.35f);
        AddSlider(420, 340, 1);
        AddProgressBar("progress_red", 420, 380, 0.8f);
        AddProgressBar("progress_blue", 420, 404, 0.45f);
        AddProgressBar("progress_gold", 420, 428, 0.04f);

        AddTextInputs();

        AddText("Scrolling", Root, 40, 440, 14, Muted);
        AddList(40, 466, 620, 210);
    }

    private void AddButtons()
    {
        string[] states = ["normal", "hover", "pressed", "disabled"];
        for (var i = 0; i < 4; i++)
        {
            AddText(states[i], Root, 60 + i * 170, 76, 14, Muted);
            // The sprite name carries the state, and these samples have no button component, so
            // they keep their look under the pointer. Only the caption colour of the disabled one,
            // i == 3, is chosen here.
            AddButtonState("button_main_" + states[i], 40 + i * 170, 100, "Enter 进入", i == 3 ? Muted : ParseColor("3A1C06"));
            AddButtonState("button_plain_" + states[i], 40 + i * 170, 152, "Cancel 取消", i == 3 ? Muted : Cream);
            AddSprite("close_" + states[i], Root, 60 + i * 170, 206);
        }
        AddText("try these", Root, 760, 76, 14, Muted);
        // The name ends in an underscore because AddButton appends the four state names to it.
        var live = AddButton("button_main_", 750, 100, "Click 点击", ParseColor("3A1C06"));
        live.Host.AddComponent<UIPressScale>();
        var counter = AddText("0", Root, 920, 112, 20);
        // The label itself holds the count. Parsing works because it starts as "0" and only this
        // handler writes to it.
        UIEventListener.Get(live.Host).onClick += _ => counter.text = (int.Parse(counter.text) + 1).ToString();
        AddButton("button_plain_", 750, 152, "Disabled 禁用", Muted).GetComponent<UIImageButton>()!.isEnabled = false;
    }

    private void AddTextInputs()
    {
        AddText("Text input", Root, 760, 220, 14, Muted);
        AddTextInput(760, 246, 300, 40).placeholder = "Your name 你的名字";
        AddTextInput(760, 296, 300, 40).value = "Aurelia 晨星";
        var password = AddTextInput(760, 346, 300, 40);
        password.isPassword = true;
        password.value = "geheimnis";
        var focused = AddTextInput(760, 396, 300, 40);
        focused.value = "Selected 选中的文字 and more than fits into the box";
        var note = AddTextInput(760, 446, 300, 120);
        note.isMultiLine = true;
        note.value = "Several lines.\n几行文字，自动换行，直到边框为止。\nEnter makes a new one.";
        InitialFocus = focused;
    }

    /// <summary>The text input that gets the keyboard focus in the first frame.</summary>
    public UITextInput? InitialFocus { get; private set; }

    public override void Update()
    {
        // This runs before the initial focus is given below, so the first focused box changes its
        // sprite one Update later.
        foreach (var (box, input) in _inputs)
            box.spriteName = input.isSelected ? "textbox_focus" : "textbox";
        if (InitialFocus is not { } focused)
            return;
        // Cleared before use, so the focus is given once and later frames do not take it back from
        // the player.
        InitialFocus = null;
        focused.isSelected = true;
        focused.SelectAll();
    }

    private void AddButtonState(string sprite, int x, int y, string caption, Color color)
    {
        var back = AddSprite(sprite, Root, x, y, 150, 44);
        AddCaption(back, caption, color);
    }

    private static void AddCaption(UIWidget parent, string caption, Color color)
    {
        // The label is 20 units narrower than its parent, which leaves 10 free on each side. It
        // lies one depth above, so the sprite does not cover it.
        var label = AddWidget(new UILabel { text = caption, fontSize = 20, color = color }, parent.Host, 0, 0, parent.width - 20,
            parent.height, parent.depth + 1);
        label.pivot = UIPivot.Center;
        // The centre pivot needs a position in the middle of the parent: for 150 x 44 that is (75,
        // -22).
        label.Transform.LocalPosition = new Vector3(parent.width / 2f, -parent.height / 2f, 0);
    }

    private UISprite AddButton(string sprites, int x, int y, string caption, Color color)
    {
        // The position is that of the centre, as the pivot moves there next: x 750 gives 825, and
        // the button still covers 750 to 900. UIPressScale then scales it about its middle.
        var back = AddSprite(sprites + "normal", Root, x + 75, y + 22, 150, 44);
        back.pivot = UIPivot.Center;
        UITools.FitCollider(back.Host);
        back.Host.AddComponent(new UIImageButton
        {
            normalSprite = sprites + "normal",
            hoverSprite = sprites + "hover",
            pressedSprite = sprites + "pressed",
            disabledSprite = sprites + "disabled",
        });
        // The origin of the parent is its centre here, so a centred label belongs at 0, 0, unlike
        // in AddCaption.
        var label = AddWidget(new UILabel { text = caption, fontSize = 20, color = color }, back.Host, 0, 0, 130, 44, 1);
        label.pivot = UIPivot.Center;
        return back;
    }

    private void AddToggle(string sprites, int x, int y, string caption, int group, bool isOn)
    {
        var box = AddSprite(sprites + "off", Root, x, y);
        // The tick lies over the "off" sprite, which stays visible below it; the toggle is given
        // only the tick to switch.
        var tick = AddSprite(sprites + "on", box.Host, 0, 0, 1);
        // Placed 8 units right of the box. The 11 lifts the text by about half its line, so that
        // it is level with the middle of the box.
        AddText(caption, box.Host, box.width + 8, box.height / 2f - 11, 18);
        UITools.FitCollider(box.Host);
        box.Host.AddComponent(new UIToggle { activeSprite = tick, group = group, value = isOn });
    }

    private void AddSlider(int x, int y, float value)
    {
        var back = AddSprite("slider_bar", Root, x, y, 240, 8);
        var fill = AddSprite("slider_fill", back.Host, 0, 0, 240, 8, 1);
        var thumb = AddSprite("slider_thumb", back.Host, 0, 0, 2);
        thumb.pivot = UIPivot.Center;
        var box = UITools.FitCollider(back.Host);
        // The bar is only 8 units high. The larger area lets the pointer catch it up to 11 units
        // above and below, and 10 beyond each end.
        box.Size = new Vector3(260, 30, 0);
        back.Host.AddComponent(new UISlider { backgroundWidget = back, foregroundWidget = fill, thumb = thumb.Transform, value = value });
    }

    private void AddProgressBar(string sprite, int x, int y, float value)
    {
        var back = AddSprite("progress_back", Root, x, y, 240, 16);
        var fill = AddSprite(sprite, back.Host, 2, 2, 236, 12, 1);
        AddSprite("progress_frame", back.Host, 0, 0, 240, 16, 2);
        // A slider without a thumb or a collider of its own serves as a display. The fill is 2
        // units smaller on each side, to fit inside the frame.
        back.Host.AddComponent(new UISlider { foregroundWidget = fill, value = value });
    }

    private UITextInput AddTextInput(int x, int y, int width, int height)
    {
        var back = AddSprite("textbox", Root, x, y, width, height);
        UITools.FitCollider(back.Host);
        // The text keeps 12 units from the left and right edges and 8 from the top and bottom,
        // hence the 24 and 16.
        var label = AddWidget(new UILabel { fontSize = 18, color = Cream }, back.Host, 12, 8, width - 24, height - 16, 1);
        var input = back.Host.AddComponent(new UITextInput { label = label });
        _inputs.Add((back, input));
        return input;
    }

    private void AddList(int x, int y, int width, int height)
    {
        AddSprite("inset", Root, x, y, width, height);
        var host = new SceneObject("List", Root);
        // A panel is placed by its centre, counted from the middle of the screen. For 40, 466,
        // 620, 210 this gives (40 + 310 - 640 - 10, 360 - 466 - 105) = (-300, -211). The 10 moves
        // the list left to leave room for the scroll bar.
        host.Transform.LocalPosition = new Vector3(x + width / 2f - 640 - 10, 360 - y - height / 2f, 0);
        host.AddComponent(new UIPanel
        {
            depth = 5,
            clipping = UIClipping.SoftEdges,
            baseClipRegion = new Vector4(0, 0, width - 36, height - 12),
            clipSoftness = new Vector2(0, 10)
        });
        var bar = AddSprite("scroll_track", Root, x + width - 20, y + 8, 12, height - 16, 2);
        var thumb = AddSprite("scroll_thumb", bar.Host, 0, 0, 12, height - 16, 3);
        UITools.FitCollider(bar.Host);
        var scrollBar = bar.Host.AddComponent(new UIScrollBar
        { backgroundWidget = bar, foregroundWidget = thumb, direction = UISlideDirection.TopToBottom });
        var view = host.AddComponent(new UIScrollView { verticalScrollBar = scrollBar });
        var grid = new SceneObject("Rows", host).AddComponent(new UIGrid { cellWidth = width - 40, cellHeight = 46, maxPerLine = 1 });
        // The left edge of the clip region: half of width - 36, to the left of the centre. For a
        // width of 620 this is 18 - 310 = -292.
        grid.Transform.LocalPosition = new Vector3(18 - width / 2f, 0, 0);
        for (var i = 0; i < 30; i++)
        {
            var row = AddSprite("card", grid.Host, 0, 0, width - 44, 42);
            UITools.FitCollider(row.Host);
            row.Host.AddComponent(new UIImageButton { normalSprite = "card", hoverSprite = "card_hover", pressedSprite = "card_on" });
            AddText($"{i + 1}.  Iron ore 铁矿石", row.Host, 16, 10, 18, depth: 1);
            AddText($"[ffcd6b]{(i + 3) * 17}[-] gold", row.Host, width - 180, 10, 18, depth: 1);
        }
        // The rows all start at 0, 0, so the grid must arrange them once they exist. The view is
        // reset after that, when the content has its final extent.
        grid.Reposition();
        view.ResetPosition();
    }
}
