/*
 * Shows the controls in framed groups, made from templates that are packed into a bundle in
 * memory. BuildContent opens the bundle first, because CreateControl loads every template from
 * _templates, and then one Add method fills each window. Three fields link that setup to Update:
 * _focus, _animatedBar and _levelBar are assigned while the windows are built and used afterwards.
 * Close releases the bundle after the base class has closed the scene.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>The game's controls in all states, made from the templates that panels use.</summary>
public sealed class GameControlScene : WidgetScene
{
    private static readonly string[] States = ["normal", "hover", "pressed", "disabled"];

    private Bundle _templates = null!;
    private GImgProgressBar _animatedBar = null!;
    private SVSlider _levelBar = null!;
    /// <summary>
    /// Holds a box only from AddTextInputs until the next Update, which focuses it and sets this
    /// back to null.
    /// </summary>
    private TextBox? _focus;
    private double _nextRestart;

    public override string Name => "game controls";

    public override void Update()
    {
        if (_focus != null)
        {
            _focus.Focus();
            // Clearing the field makes this happen once. Otherwise the box would take the focus
            // back in every Update and no other box could be used.
            _focus = null;
        }
        // A negative Percent leaves the text as it is. A value of 0.256 is shown as "26%".
        if (_animatedBar.Percent >= 0)
            _animatedBar.ProgessText = $"{_animatedBar.Percent * 100:0}%";
        // The field starts at 0, so the first Update normally starts the animations at once. Later
        // ones wait until 4 has been added to the game time.
        if (GameTime.Time < _nextRestart)
            return;
        _nextRestart = GameTime.Time + 4;
        _animatedBar.TweenPercent(0, 1, 3);
        // The callback raises PartLevel before it writes it. The bar starts with PartLevel 1 and
        // the text "Level 1", so the first call shows "Level 2".
        _levelBar.TweenPercent(0.3, 0.8, 3, 2, false,
            () => _levelBar.GetComponentInChildren<UILabel>()!.text = $"Level {++_levelBar.PartLevel}");
    }

    protected override void BuildContent()
    {
        _templates = OpenTemplates();
        AddTitle("The game's controls  游戏控件");
        AddButtons(AddWindow("Buttons 按钮", 24, 76, 610, 262));
        AddCheckBoxes(AddWindow("Boxes 选项", 24, 348, 300, 352));
        AddTextInputs(AddWindow("Text input 输入", 334, 348, 300, 352));
        AddProgressBars(AddWindow("Progress 进度", 644, 76, 300, 262));
        AddValues(AddWindow("Values 属性", 954, 76, 302, 262));
        AddTextStyles(AddWindow("Text styles 文字", 644, 348, 300, 352));
        AddGreyedWidgets(AddWindow("In grey, and tips 状态", 954, 348, 302, 352));
    }

    public override void Close()
    {
        // The bundle must outlast the base call, because unloading it also takes the assets that
        // the controls use.
        base.Close();
        _templates.Unload(withLoadedAssets: true);
    }

    /// <summary>Builds a bundle in memory that holds the templates and their atlas.</summary>
    private static Bundle OpenTemplates()
    {
        var atlas = AtlasPacker.Pack(ContentPath("pictures", "common"))!;
        // Only the bare file names are kept, so both folders share one set of names. A file name
        // used in both would be entered twice.
        var files = new[] { "Controls", "Common" }.SelectMany(static folder => Directory.GetFiles(ContentPath("ui", folder)))
            .Select(static file => (Path.GetFileName(file), File.ReadAllBytes(file)));
        return Bundle.Open(BundleWriter.Write([.. files, ("common.png", atlas.ToPng()), ("common.atlas", atlas.ToText())]), "controls")!;
    }

    /// <summary>Adds a window. Its children use coordinates from its top left corner.</summary>
    private SceneObject AddWindow(string title, float x, float y, int width, int height)
    {
        var window = AddSprite("panel", Root, x, y, width, height, -1);
        AddText(title, window.Host, 20, 14, 16, Amber);
        return window.Host;
    }

    /// <summary>
    /// Turns the downward y of the callers into the upward y of the transform. The template must
    /// exist and have T on its root object, since children are not searched.
    /// </summary>
    private T CreateControl<T>(string template, SceneObject parent, float x, float y) where T : Component
    {
        var control = SceneObject.Instantiate(_templates.Load<SceneObject>(template)!, parent);
        control.Transform.LocalPosition = new Vector3(x, -y, 0);
        return control.GetComponent<T>()!;
    }

    private GButton CreateButton(string template, SceneObject parent, float x, float y, string caption, int width = 132)
    {
        var button = CreateControl<GButton>(template, parent, x, y);
        // The width is set before FitCollider, so that the clickable area follows the new size and
        // not that of the template.
        button.GetComponent<UISprite>()!.width = width;
        UITools.FitCollider(button.Host);
        // Templates without a label are allowed; their caption is dropped.
        if (button.Label != null)
            button.Text = caption;
        return button;
    }

    /// <summary>Shows the button in one of the <see cref="States"/>.</summary>
    private static void ShowState(GButton button, string state)
    {
        // Only "disabled" changes the button's enabled state. The others merely show a different
        // sprite, so no pointer is needed to see them, and an unknown state looks like "normal".
        switch (state)
        {
            case "disabled":
                button.isEnabled = false;
                break;
            case "hover":
                button.SetDisplaySpriteName(button.hoverSprite);
                break;
            case "pressed":
                button.SetDisplaySpriteName(button.pressedSprite);
                break;
            default:
                button.SetDisplaySpriteName(button.normalSprite);
                break;
        }
    }

    private void AddButtons(SceneObject window)
    {
        for (var i = 0; i < States.Length; i++)
        {
            // Gives the columns 90, 233, 376 and 519. With buttons 132 wide, 11 units stay free
            // between them.
            var x = 90 + i * 143;
            AddText(States[i], window, x - 62, 42, 13, Muted);
            ShowState(CreateButton("MainButton", window, x, 82, "Enter 进入"), States[i]);
            ShowState(CreateButton("Button", window, x, 134, "Cancel 取消"), States[i]);
            ShowState(CreateControl<GButton>("CloseButton", window, x - 46, 182), States[i]);
        }
        var tabs = new List<GButton>();
        foreach (var caption in new[] { "Bag 背包", "Skills 技能", "Guild 战盟" })
        {
            // Count is read before the tab is added, which gives x = 94, 232 and 370.
            var tab = CreateButton("Tab", window, 94 + tabs.Count * 138, 228, caption);
            tab.Host.AddComponent<GButtonEffect>();
            tabs.Add(tab);
            // The handler holds the list itself and not a copy, so the first tab also knows the
            // tabs that are added after it. Pressing one releases all others.
            tab.OnClick = _ => tabs.ForEach(other => other.Pressed = other == tab);
        }
        tabs[0].Pressed = true;
        var clicks = 0;
        var clickable = CreateButton("MainButton", window, 519, 228, "Click me");
        clickable.OnClick = _ => clickable.Text = $"{++clicks} clicks";
        AddRedDot(tabs[1], 58, 14);
    }

    private void AddRedDot(GButton on, float x, float y)
    {
        // CreateControl negates y once more, so y counts upwards here: 14 puts the dot 14 above
        // the tab's origin.
        var dot = CreateControl<UISprite>("UITip", on.Host, x, -y);
        dot.depth = 29;
    }

    private void AddCheckBoxes(SceneObject window)
    {
        var choices = new List<GCheckBox>();
        string[] names = ["Music 音乐", "Sounds 音效", "Shadows 阴影", "Locked on", "Locked off"];
        for (var i = 0; i < names.Length; i++)
        {
            var box = CreateControl<GCheckBox>("CheckBox", window, 40, 66 + i * 40);
            box.Text = names[i];
            // Together with the next line this gives each case once: index 3 is ticked but locked,
            // index 4 is empty and locked.
            box.Check = i is 0 or 2 or 3;
            box.IsEnabled = i < 3;
            // There are five check boxes but only four captions for radio boxes, so the last round
            // must stop here.
            if (i > 3)
                continue;
            var choice = CreateControl<GCheckBox>("RadioBox", window, 200, 66 + i * 40);
            choice.Text = new[] { "Low 低", "Mid 中", "High 高", "Ultra 极" }[i];
            // The shared number ties the radio boxes together. "Mid" starts as the chosen one.
            choice.group = 7;
            choice.Check = i == 1;
            choice.IsEnabled = i < 3;
            choices.Add(choice);
        }
        var result = AddText("Tick one: the box tells its owner.", window, 24, 274, 15, Muted);
        result.maxLineWidth = 250;
        // The radio boxes are GCheckBox components too, so this loop reaches both kinds. It runs
        // after the starting values are set, so those do not overwrite the hint.
        foreach (var box in window.GetComponentsInChildren<GCheckBox>())
            box.CheckChanged = (sender, _) =>
                result.text = $"{((GCheckBox)sender!)._Lable!.text}: {(((GCheckBox)sender).Check ? "on" : "off")}";
    }

    private TextBox CreateTextBox(SceneObject window, float y, string text, string placeholder = "")
    {
        var box = CreateControl<TextBox>("TextBox", window, 150, y);
        foreach (var part in box.Host.GetComponentsInChildren<UISprite>())
            part.Resize(256, 42);
        // A label 232 wide that starts at -116 is centred in the box of 256, with 12 units free on
        // each side. The collider is fitted after the sprites have their new size.
        box.label!.width = 232;
        box.label.Transform.LocalPosition = new Vector3(-116, 0, 0);
        UITools.FitCollider(box.Host);
        box.Text = text;
        box.placeholder = placeholder;
        return box;
    }

    private void AddTextInputs(SceneObject window)
    {
        CreateTextBox(window, 70, "", "Your name 你的名字");
        _focus = CreateTextBox(window, 122, "Aurelia 晨星");
        CreateTextBox(window, 174, "geheimnis").isPassword = true;
        var last = CreateTextBox(window, 226, "", "Type, then press Enter");
        var result = AddText("Tab goes on, Ctrl+C, X and V copy, cut and paste.", window, 24, 266, 15, Muted);
        result.maxLineWidth = 256;
        last.TextBoxChanged += (_, _) =>
        {
            // The text must be copied before the next line empties the box.
            result.text = "You said: " + last.Text;
            last.Text = "";
        };
    }

    /// <summary>
    /// The template's foreground widget must be a UISprite, or the cast throws. The fill name picks
    /// the picture, while percent and caption are independent of each other.
    /// </summary>
    private GImgProgressBar CreateProgressBar(SceneObject window, float y, string fill, double percent, string caption)
    {
        var bar = CreateControl<GImgProgressBar>("ProgressBar", window, 150, y);
        ((UISprite)bar.foregroundWidget!).spriteName = fill;
        bar.Percent = percent;
        bar.ProgessText = caption;
        return bar;
    }

    private void AddProgressBars(SceneObject window)
    {
        CreateProgressBar(window, 60, "progress_red", 0.82, "1640 / 2000");
        CreateProgressBar(window, 90, "progress_blue", 0.4, "200 / 500");
        CreateProgressBar(window, 120, "progress_green", 0.04, "4%");
        var parts = CreateProgressBar(window, 150, "progress_gold", 1, "3 of 5");
        parts.PartNum = 5;
        parts.Level = 3;
        AddText("An animation, and one of three rounds", window, 20, 172, 13, Muted);
        _animatedBar = CreateProgressBar(window, 206, "progress_gold", 0, "");
        var bar = CreateProgressBar(window, 236, "progress_green", 0, "Level 1");
        // Reuses the look of a progress bar for an SVSlider. The slider takes over the foreground
        // widget, then the old component is destroyed so that only one of them controls it. The
        // object with its label stays, and Update looks for that label.
        _levelBar = bar.Host.AddComponent(new SVSlider { foregroundWidget = bar.foregroundWidget, PartLevel = 1 });
        Component.DestroyNow(bar);
    }

    private void AddValues(SceneObject window)
    {
        (string Name, long Value, long Added)[] rows =
            [("Attack 攻击", 1284, 96), ("Defence 防御", 902, 0), ("Health 生命", 20400, 1250), ("Speed 速度", 115, 5)];
        for (var i = 0; i < rows.Length; i++)
        {
            // The second row adds 0, which shows how a value without a bonus looks.
            var row = CreateControl<CText>("NameAndValue", window, 144, 62 + i * 28);
            row.Name = rows[i].Name;
            row.Value = rows[i].Value;
            row.AddVal = rows[i].Added;
        }
        AddText(ColorCode.EncodingText2(3, 5, ColorCode.red) + "  " + ColorCode.EncodingText2(5, 5, ColorCode.red) + "  " +
            ColorCode.EncodingNeiTextLv(10, 20, ColorCode.yellow2), window, 24, 172, 17);
        for (var i = 0; i < Colors.tipsColorArr.Length; i++)
            AddText(Colors.Bracket(Colors.tipsColorArr[i], "■"), window, 24 + i * 32, 202, 26);
        AddText("Qualities of items 品质", window, 24, 232, 13, Muted);
    }

    private static void AddTextStyles(SceneObject window)
    {
        foreach (var style in Enum.GetValues<EFontColor>())
        {
            // The enum's number sets the row: 0 is at y = 46, 1 at 78. A gap in the numbers would
            // leave an empty row. The name is shown without its first letter.
            var label = AddText("Dawn 晨曦 " + style.ToString()[1..], window, 24, 46 + (int)style * 32, 18);
            label.Host.AddComponent(new SetLableTool { fontColor = style, fontSize = EFontSize.ESize20 });
        }
        var text = AddText("A text with a red shadow", window, 24, 280, 20);
        var block = text.Host.AddComponent(new TextBlock { Label = text });
        block.textColor = 0xFFE19F;
        block.fontBorder = 0x80C02020;
        AddText("[FFCD6B]Colours[-] in [5DB966]one[-] line [93ADB3]of text[-]", window, 24, 312, 18);
    }

    private void AddGreyedWidgets(SceneObject window)
    {
        AddText("Click to grey it out and back", window, 24, 42, 13, Muted);
        var card = AddSprite("card", window, 20, 66, 262, 84, 2);
        CreateControl<GImgProgressBar>("ProgressBar", card.Host, 131, 58).Percent = 0.6;
        AddText("[ff8080]Dragon[-] of the [FFCD6B]north[-]", card.Host, 14, 14, 18);
        // Both cards get their children before this component, so the widgets to be greyed already
        // exist. This card changes with each click, the other one is grey from the start.
        var gray = card.Host.AddComponent<MakeGrayForChildWidgets>();
        UITools.FitCollider(card.Host);
        UIEventListener.Get(card.Host).onClick += _ => gray.IsGray = !gray.IsGray;
        var other = AddSprite("card", window, 20, 158, 262, 84, 2);
        CreateControl<GImgProgressBar>("ProgressBar", other.Host, 131, 58).Percent = 0.6;
        AddText("[ff8080]Dragon[-] of the [FFCD6B]north[-]", other.Host, 14, 14, 18);
        other.Host.AddComponent<MakeGrayForChildWidgets>().IsGray = true;

        var tip = new SceneObject("Tip", window);
        tip.Transform.LocalPosition = new Vector3(20, -254, 0);
        var background = AddSprite("tooltip", tip, 0, 0, 262, 40, 2);
        var text = AddText("A tip is as high as its text, however many lines it takes to say it.", tip, 16, 12, 16);
        // The line width must be set before Resize, because it decides how many lines there are
        // and so how high the background has to be.
        text.maxLineWidth = 232;
        tip.AddComponent(new ShowTipsCtrl { AttribTxt = text, Bak = background, pading = 12 }).Resize();
    }
}
