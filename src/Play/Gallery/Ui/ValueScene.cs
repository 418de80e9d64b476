/*
 * Builds a gallery screen of five panels: countdowns, quest awards, a list of choices, attribute
 * rows and skill notices. BuildContent creates each panel and passes its host to the method that
 * fills it, except the notices panel, which is kept in a field because Update goes on adding to
 * it. Update is a six second clock: each time it runs out, it restarts the masks that CountDowns
 * put into _masks and adds one notice. The other panels change through callbacks, which Recycling
 * and Attributes attach while they build.
 */
using System.Collections;
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>What counts down, what quests pay, what a skill has gained, and the choices behind small buttons.</summary>
public sealed class ValueScene : WidgetScene
{
    private readonly List<CDTimeMask> _masks = [];
    private SceneObject _notices = null!;
    private UILabel _said = null!;
    /// <summary>
    /// Game time before which Update does nothing. It starts at 0, so the first Update already
    /// starts the masks and shows a notice.
    /// </summary>
    private double _next;

    public override string Name => "values";

    public override void Update()
    {
        if (GameTime.Time < _next)
            return;
        // Counted from the current time, so a late frame delays the next round and does not cause
        // several at once. CountDowns gives the masks a Duration of 5; keep the two numbers in
        // step.
        _next = GameTime.Time + 6;
        _masks.ForEach(static mask => mask.StartTime());
        Notice();
    }

    protected override void BuildContent()
    {
        Title("Values and times  数值与时间");
        CountDowns(Sprite("panel", Root, 40, 76, 380, 270, -1).Host);
        Awards(Sprite("panel", Root, 440, 76, 800, 270, -1).Host);
        Recycling(Sprite("panel", Root, 40, 366, 380, 320, -1).Host);
        Attributes(Sprite("panel", Root, 440, 366, 480, 320, -1).Host);
        _notices = Sprite("panel", Root, 940, 366, 300, 320, -1).Host;
        Text("A skill has grown", _notices, 20, 14, 16, Amber);
    }

    /// <summary>Signs from an atlas that is read while the game runs; the last one is grey.</summary>
    private static void Signs(SceneObject window)
    {
        var signs = new List<UISpriteNet>();
        foreach (var name in new[] { "sys_gift", "sys_shop", "sys_rank" })
        {
            // The count is read before the sign is added, so the signs stand at x 320, 370 and
            // 420.
            var sprite = PlaceWidget(new UISprite(), window, 320 + signs.Count * 50, 70, 44, 44, 2);
            signs.Add(sprite.Host.AddComponent(new UISpriteNet { AtlasName = "MainUIActivityAtlas", SpriteName = name }));
        }
        signs[^1].SetGray(true);
        // All signs name the same atlas, so one task on the first sign serves them all.
        signs[0].StartTask(Load());

        IEnumerator Load()
        {
            // The signs exist before their atlas is loaded. Refresh has to come after this yield,
            // so that they look for their pictures when the load has ended.
            yield return NetAtlasManager.LoadAtlas(signs[0].AtlasName, false);
            signs.ForEach(static sign => sign.Refresh());
        }
    }

    private void CountDowns(SceneObject window)
    {
        Text("Times that run out", window, 20, 14, 16, Amber);
        for (var i = 0; i < 2; i++)
        {
            var slot = Sprite("slot", window, 40 + i * 110, 56, 84, 84, 1).Host;
            Sprite(i == 0 ? "potion_life_2" : "scroll", slot, 12, 12, 60, 60, 2, UISpriteType.Simple).atlas = Icons;
            // Depths stack the slot: icon 2, cover 3, seconds 4. The cover is centred, as (84 -
            // 72) / 2 = 6.
            var cover = PlaceWidget(new UISprite { atlas = Atlas, spriteName = "cool_square", type = UISpriteType.Filled, fillDirection = UIFillDirection.Radial },
                slot, 6, 6, 72, 72, 3);
            // With the pivot in the centre, 42, 42 is the middle of the 84 unit slot, whatever the
            // width of the number.
            var seconds = Text("", slot, 42, 42, 24, depth: 4);
            seconds.pivot = UIPivot.Center;
            seconds.effectStyle = UITextEffect.Outline;
            var done = Text("Done", slot, 24, 92, 15, Amber).Host;
            // Only the second mask has IsAdd set, so both settings can be compared side by side.
            _masks.Add(slot.AddComponent(new CDTimeMask { Image = cover, CDLbl = seconds, DoneObj = done, Duration = 5, IsAdd = i == 1 }));
        }
        var bar = new SceneObject("Time", window);
        // The bar stays inactive until its component and both lines are in place, and is active
        // again before StartTimer. Keep this order.
        bar.SetActive(false);
        // 3671 seconds are 1 hour, 1 minute and 11 seconds, so no unit is zero at the start.
        var time = bar.AddComponent(new TimeLimitBar { BarName = Line(bar, 216), TextLine1 = Line(bar, 190), LeftSecs = 3671 });
        bar.SetActive(true);
        time.StartTimer(1);
    }

    private static GTextBlockOutLine Line(SceneObject parent, float y)
    {
        var text = Text("", parent, 40, y);
        return text.Host.AddComponent(new GTextBlockOutLine { Label = text });
    }

    private void Awards(SceneObject window)
    {
        Text("What a quest pays", window, 20, 14, 16, Amber);
        var awards = new TaskAwardsData { Experienceaward = 1000, Moneyaward = 300, BindYuanBaoaward = 20, RongYuaward = 5, MoJingaward = 12, XingHunaward = 3 };
        UIHelper.AddAwardData(Row(window, 72), awards, "CTextAwards2", 200, hideBg: true);
        // Reaches from y 104 to 160, so the row at 132 lies on its middle.
        Sprite("parchment", window, 24, 104, 752, 56, 0);
        UIHelper.AddAwardData(Row(window, 132), awards, "CTextAwards3", 0, hideBg: false);
        UIHelper.AddAwardDataRate(Row(window, 192, -310), awards, 3, "CTextAwards2");
    }

    private static ObservableCollection Row(SceneObject window, float y, double x = 0)
    {
        var place = new SceneObject("Row", window);
        // 400 is half the width of the awards panel. The list is a child of this place, so x
        // shifts it from the middle without changing the row.
        place.Transform.LocalPosition = new Vector3(400, -y, 0);
        var list = new SceneObject("List", place).AddComponent(new ListBox { cellWidth = 124 });
        list.X = x;
        return list.Items;
    }

    private void Recycling(SceneObject window)
    {
        var part = new SceneObject("Recycling", window);
        part.SetActive(false);
        // ToArray makes the five boxes once. The bare query would create new controls each time it
        // is read.
        var boxes = Enumerable.Range(0, 5).Select(i => Control<GCheckBox>("RadioBox", part, 44, 76 + i * 40)).ToArray();
        var close = Control<GButton>("CloseButton", part, 350, 30);
        var choice = part.AddComponent(new AutoCollectDetilePart { Title = Text("", part, 20, 14, 16, Amber), CheckBoxs = boxes, CloseBtn = close });
        part.SetActive(true);
        choice.RefreshData(0, 1);
        // A negative type moves on to the next of three types and back to id 0: type 2 gives (2 +
        // 1) % 3 = 0. Otherwise the type stays and the chosen id is shown. The handler is attached
        // after the first RefreshData, so it hears nothing from that call.
        choice.DPSelectedItem = (_, e) => choice.RefreshData(e.Type < 0 ? (choice.Type + 1) % 3 : choice.Type, e.Type < 0 ? 0 : e.ID);
    }

    private void Attributes(SceneObject window)
    {
        Text("Hold a value to read what it means", window, 20, 14, 16, Amber);
        _said = Text("", window, 24, 276, 15, Muted);
        Signs(window);
        string[] names = ["Strength 力量", "Wisdom 智力", "Speed 敏捷"];
        for (var i = 0; i < names.Length; i++)
        {
            var ground = Sprite("inset", window, 24, 50 + i * 44, 260, 38, 1);
            UITools.FitCollider(ground.Host);
            var row = ground.Host.AddComponent(new RoleAttributeItem
            {
                Spr_Bak = ground,
                Lbl_Name = Text(names[i], ground.Host, 14, 8, 17),
                Lbl_Value = Text((120 + i * 7).ToString(), ground.Host, 200, 8, 17, Amber)
            });
            // The callback needs its own copy of the name. It would share i with the whole loop,
            // and i is 3, past the end of names, when the callback runs.
            var name = names[i];
            (row.PropId, row.DPSelectedItem) = (i, (_, e) => _said.text = e.ShowFlagUpdate ? $"What {name} is good for" : "");
        }
        for (var i = 0; i < 2; i++)
        {
            var item = new SceneObject("Detail", window);
            item.SetActive(false);
            var button = Control<GButton>("Button", item, 110, 212 + i * 50);
            var submit = Control<GButton>("Button", item, 290, 212 + i * 50);
            button.Text = i == 0 ? "Attack 攻击" : "Defence 防御";
            submit.Text = "Choose 选择";
            var ground = PlaceWidget(new UITexture(), item, 20, 184 + i * 50, 360, 48, 0).Host.AddComponent<ShowNetImage>();
            var detail = item.AddComponent(new RoleAttributeDetailPartItem { _Attribute = button, _Submit = submit, _Bak = ground });
            item.SetActive(true);
            // Each handler holds the detail of its own pass, so one button does not change the
            // other item. The line below opens only the first.
            button.OnClick = _ => detail.ToggleState = !detail.ToggleState;
            detail.ToggleState = i == 0;
        }
    }

    /// <summary>It goes by itself.</summary>
    private void Notice()
    {
        // Each call adds a new notice at the same place in the panel.
        var ground = Sprite("notice", _notices, 10, 110, 280, 90, 1).Host;
        var text = Text("", ground, 96, 18, 18);
        var picture = PlaceWidget(new UITexture(), ground, 24, 16, 56, 56, 3);
        var notice = ground.AddComponent(new SkillUpHintIcon
        {
            HintText = text.Host.AddComponent(new TextBlock { Label = text }),
            HintImage = picture.Host.AddComponent<ShowNetImage>(),
            Level = Text("", ground, 96, 46, 18, Amber),
            mTween = ground.AddComponent<TweenAlpha>(),
        });
        notice.InitInfo(ConfigMagicInfos.GetMaigcInfoVOByCode(100), 7, 1.5f, 3);
    }

    /// <summary>
    /// Read from the folder on first use and then kept, so both countdown slots share one atlas.
    /// </summary>
    private UIAtlas Icons => field ??= UIAtlas.FromFolder(ContentPath("pictures", "icons"))!;
}
