using System.Collections;
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Cooldowns and timers, quest rewards, recycle options, attributes, and the notice about an improved skill.</summary>
public sealed class TimerAndRewardScene : WidgetScene
{
    private readonly List<CDTimeMask> _masks = [];
    private SceneObject _noticeWindow = null!;
    private UILabel _explanation = null!;
    private double _nextRestart;

    public override string Name => "timers and rewards";

    public override void Update()
    {
        if (GameTime.Time < _nextRestart)
            return;
        _nextRestart = GameTime.Time + 6;
        _masks.ForEach(static mask => mask.StartTime());
        ShowSkillNotice();
    }

    protected override void BuildContent()
    {
        AddTitle("Values and times  数值与时间");
        AddTimers(AddSprite("panel", Root, 40, 76, 380, 270, -1).Host);
        AddQuestRewards(AddSprite("panel", Root, 440, 76, 800, 270, -1).Host);
        AddRecycleOptions(AddSprite("panel", Root, 40, 366, 380, 320, -1).Host);
        AddAttributes(AddSprite("panel", Root, 440, 366, 480, 320, -1).Host);
        _noticeWindow = AddSprite("panel", Root, 940, 366, 300, 320, -1).Host;
        AddText("A skill has grown", _noticeWindow, 20, 14, 16, Amber);
    }

    /// <summary>Adds icons from an atlas that is loaded in the background. The last icon is grey.</summary>
    private static void AddLoadedIcons(SceneObject window)
    {
        var icons = new List<UISpriteNet>();
        foreach (var name in new[] { "sys_gift", "sys_shop", "sys_rank" })
        {
            var sprite = AddWidget(new UISprite(), window, 320 + icons.Count * 50, 70, 44, 44, 2);
            icons.Add(sprite.Host.AddComponent(new UISpriteNet { AtlasName = "MainUIActivityAtlas", SpriteName = name }));
        }
        icons[^1].SetGray(true);
        icons[0].StartTask(Load());

        IEnumerator Load()
        {
            yield return NetAtlasManager.LoadAtlas(icons[0].AtlasName, false);
            icons.ForEach(static icon => icon.Refresh());
        }
    }

    private void AddTimers(SceneObject window)
    {
        AddText("Times that run out", window, 20, 14, 16, Amber);
        for (var i = 0; i < 2; i++)
        {
            var slot = AddSprite("slot", window, 40 + i * 110, 56, 84, 84, 1).Host;
            AddSprite(i == 0 ? "potion_life_2" : "scroll", slot, 12, 12, 60, 60, 2, UISpriteType.Simple).atlas = Icons;
            var cover = AddSprite("cool_square", slot, 6, 6, 72, 72, 3, UISpriteType.Filled);
            cover.fillDirection = UIFillDirection.Radial;
            var seconds = AddText("", slot, 42, 42, 24, depth: 4);
            seconds.pivot = UIPivot.Center;
            seconds.effectStyle = UITextEffect.Outline;
            var done = AddText("Done", slot, 24, 92, 15, Amber).Host;
            _masks.Add(slot.AddComponent(new CDTimeMask { Image = cover, CDLbl = seconds, DoneObj = done, Duration = 5, IsAdd = i == 1 }));
        }
        var bar = new SceneObject("Time", window);
        bar.SetActive(false);
        var time = bar.AddComponent(new TimeLimitBar
        {
            BarName = AddOutlinedText(bar, 216),
            TextLine1 = AddOutlinedText(bar, 190),
            LeftSecs = 3671
        });
        bar.SetActive(true);
        time.StartTimer(1);
    }

    private static GTextBlockOutLine AddOutlinedText(SceneObject parent, float y)
    {
        var text = AddText("", parent, 40, y);
        return text.Host.AddComponent(new GTextBlockOutLine { Label = text });
    }

    private void AddQuestRewards(SceneObject window)
    {
        AddText("What a quest pays", window, 20, 14, 16, Amber);
        var awards = new TaskAwardsData
        {
            Experienceaward = 1000,
            Moneyaward = 300,
            BindYuanBaoaward = 20,
            RongYuaward = 5,
            MoJingaward = 12,
            XingHunaward = 3
        };
        UIHelper.AddAwardData(AddRewardRow(window, 72), awards, "CTextAwards2", 200, hideBg: true);
        AddSprite("parchment", window, 24, 104, 752, 56, 0);
        UIHelper.AddAwardData(AddRewardRow(window, 132), awards, "CTextAwards3", 0, hideBg: false);
        UIHelper.AddAwardDataRate(AddRewardRow(window, 192, -310), awards, 3, "CTextAwards2");
    }

    private static ObservableCollection AddRewardRow(SceneObject window, float y, double x = 0)
    {
        var place = new SceneObject("Row", window);
        place.Transform.LocalPosition = new Vector3(400, -y, 0);
        var list = new SceneObject("List", place).AddComponent(new ListBox { cellWidth = 124 });
        list.X = x;
        return list.Items;
    }

    private void AddRecycleOptions(SceneObject window)
    {
        var part = new SceneObject("Recycling", window);
        part.SetActive(false);
        var boxes = Enumerable.Range(0, 5).Select(i => AddControl<GCheckBox>("RadioBox", part, 44, 76 + i * 40)).ToArray();
        var close = AddControl<GButton>("CloseButton", part, 350, 30);
        var title = AddText("", part, 20, 14, 16, Amber);
        var choice = part.AddComponent(new AutoCollectDetilePart { Title = title, CheckBoxs = boxes, CloseBtn = close });
        part.SetActive(true);
        choice.RefreshData(0, 1);
        choice.DPSelectedItem = (_, e) => choice.RefreshData(e.Type < 0 ? (choice.Type + 1) % 3 : choice.Type, e.Type < 0 ? 0 : e.ID);
    }

    private void AddAttributes(SceneObject window)
    {
        AddText("Hold a value to read what it means", window, 20, 14, 16, Amber);
        _explanation = AddText("", window, 24, 276, 15, Muted);
        AddLoadedIcons(window);
        string[] names = ["Strength 力量", "Wisdom 智力", "Speed 敏捷"];
        for (var i = 0; i < names.Length; i++)
        {
            var background = AddSprite("inset", window, 24, 50 + i * 44, 260, 38, 1);
            UITools.FitCollider(background.Host);
            var row = background.Host.AddComponent(new RoleAttributeItem
            {
                Spr_Bak = background,
                Lbl_Name = AddText(names[i], background.Host, 14, 8, 17),
                Lbl_Value = AddText((120 + i * 7).ToString(), background.Host, 200, 8, 17, Amber)
            });
            var name = names[i];
            row.PropId = i;
            row.DPSelectedItem = (_, e) => _explanation.text = e.ShowFlagUpdate ? $"What {name} is good for" : "";
        }
        for (var i = 0; i < 2; i++)
        {
            var item = new SceneObject("Detail", window);
            item.SetActive(false);
            var button = AddControl<GButton>("Button", item, 110, 212 + i * 50);
            var submit = AddControl<GButton>("Button", item, 290, 212 + i * 50);
            button.Text = i == 0 ? "Attack 攻击" : "Defence 防御";
            submit.Text = "Choose 选择";
            var background = AddWidget(new UITexture(), item, 20, 184 + i * 50, 360, 48, 0).Host.AddComponent<ShowNetImage>();
            var detail = item.AddComponent(new RoleAttributeDetailPartItem { _Attribute = button, _Submit = submit, _Bak = background });
            item.SetActive(true);
            button.OnClick = _ => detail.ToggleState = !detail.ToggleState;
            detail.ToggleState = i == 0;
        }
    }

    /// <summary>Shows a notice that closes after some time.</summary>
    private void ShowSkillNotice()
    {
        var background = AddSprite("notice", _noticeWindow, 10, 110, 280, 90, 1).Host;
        var text = AddText("", background, 96, 18, 18);
        var picture = AddWidget(new UITexture(), background, 24, 16, 56, 56, 3);
        var notice = background.AddComponent(new SkillUpHintIcon
        {
            HintText = text.Host.AddComponent(new TextBlock { Label = text }),
            HintImage = picture.Host.AddComponent<ShowNetImage>(),
            Level = AddText("", background, 96, 46, 18, Amber),
            mTween = background.AddComponent<TweenAlpha>(),
        });
        notice.InitInfo(ConfigMagicInfos.GetMaigcInfoVOByCode(100), 7, 1.5f, 3);
    }

    private UIAtlas Icons => field ??= UIAtlas.FromFolder(ContentPath("pictures", "icons"))!;
}
