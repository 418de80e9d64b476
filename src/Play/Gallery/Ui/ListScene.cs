/*
 * Shows four windows: a bag and a ranking that scroll through 10,000 entries, a quest list with a
 * selection, and a page indicator. BuildContent makes them in turn. For the two long lists it sets
 * up the scroll prefab, gives it an inactive template cell and then hands over the data; the cells
 * take one record at a time in OnRefreshItemData and show the selection in OnSelectedItem. Update
 * fills the bag anew about every eight seconds, so that its opening animation can be seen again.
 */
using System.Numerics;

namespace Dawnmere.Play.Gallery;

/// <summary>Virtual lists of 10,000 items that reuse a few cells, a list with a selection, and a page indicator.</summary>
public sealed class ListScene : WidgetScene
{
    private const int ItemCount = 10000;

    private static readonly string[] GoodsIcons =
    [
        "sword_2", "shield_1", "helmet_1", "potion_life_2", "ring_1", "apple", "potion_magic_2", "boots_1", "ore_iron", "scroll", "bow_2"
    ];
    private static readonly string[] Names = ["Aurelia", "Rowan", "晨星", "Old John", "Bella", "月下独行", "Tom", "Maribel", "风之子"];

    private XWrapContent _bag = null!, _ranking = null!;
    private ListBox _quests = null!;
    private double _bagOpenedAt;

    public override string Name => "lists";

    public override void Update()
    {
        if (GameTime.Time > _bagOpenedAt + 8)
            OpenBag();
    }

    public override void TryOut()
    {
        _ranking.MoveTo(500);
        _bag.SelectItemIndex = 3;
        _quests.ItemClick(_quests.GetItemByIndex(1)!);
    }

    protected override void BuildContent()
    {
        AddTitle("Lists  列表");
        var bag = AddWindow("Bag, 10,000 slots  背包", 40, 76, 440, 600);
        _bag = AddList(bag, 220, 322, 410, 500, 50, 50);
        _bag.maxLineCount = 8;
        _bag.startWithAnimation = true;
        _bag.itemTemp = CreateSlot(bag);
        // Eight cells 50 apart have their centres from -175 to 175, so the row sits in the middle
        // of the list.
        _bag.Transform.LocalPosition = new Vector3(-175, 0, 0);
        OpenBag();

        var ranks = AddWindow("Heroes by rank  排行", 500, 76, 380, 600);
        _ranking = AddList(ranks, 190, 322, 350, 500, 330, 44);
        _ranking.itemTemp = CreateRow(ranks);
        // Ranks run from 1 to 10000. The level falls by one every 110 heroes, from 99 for the
        // first to 9 for the last (9999 / 110 is 90).
        _ranking.InitItemData(Enumerable.Range(0, ItemCount)
            .Select(static i => new Hero((i + 1).ToString(), Names[i % Names.Length], $"Lv {99 - i / 110}")).ToArray());
        _ranking.SelectItemIndex = 2;

        var quests = AddWindow("Quests  任务", 900, 76, 340, 300);
        _quests = new SceneObject("Quests",
            quests).AddComponent(new ListBox { arrangement = ListBox.Arrangement.Vertical, cellHeight = 46, ItemAutoCollider = true });
        _quests.Transform.LocalPosition = new Vector3(170, -84, 0);
        foreach (var name in new[] { "Light the blue lamp  点灯", "Slimes in the meadow  史莱姆", "A letter for Rowan  信", "The old mill  老磨坊" })
            _quests.Items.Add(AddCard(quests, name));
        // The handler is attached before the first selection is made, so that this selection is
        // highlighted too.
        _quests.SelectionChanged = (_, _) => HighlightSelection();
        _quests.SelectedIndex = 0;

        AddPages(AddWindow("Pages  翻页", 900, 396, 340, 280));
    }

    /// <summary>
    /// Gives the bag its data and notes the time, from which Update counts. Every seventh slot is
    /// empty and every third has a number from 2 to 98: slot 0 is a sword with "2" and quality 1,
    /// slot 6 has no icon, the number "8" and quality 2. BagCell leaves out the number of an empty
    /// slot.
    /// </summary>
    private void OpenBag()
    {
        _bagOpenedAt = GameTime.Time;
        _bag.InitItemData(Enumerable.Range(0, ItemCount).Select(static i =>
            new Item(i % 7 == 6 ? "" : GoodsIcons[i % GoodsIcons.Length], i % 3 == 0 ? (i % 97 + 2).ToString() : "", i % 5 + 1)).ToArray());
    }

    /// <summary>
    /// Walks the cards until GetItemByIndex gives null and sets the sprite of each one, so the card
    /// selected before loses its mark without having to be remembered.
    /// </summary>
    private void HighlightSelection()
    {
        for (var i = 0; _quests.GetItemByIndex(i) is { } item; i++)
            item.GetComponent<UISprite>()!.spriteName = item == _quests.SelectedItem ? "card_on" : "card";
    }

    private SceneObject AddWindow(string title, float x, float y, int width, int height)
    {
        var window = AddSprite("window", Root, x, y, width, height, -1);
        AddText(title, window.Host, 20, 12, 18, Amber);
        return window.Host;
    }

    /// <summary>
    /// Loads the scroll prefab into the window and fits it to a size. The x and y are the middle of
    /// the list, measured right and down from the window's corner, hence the minus; 220 is half of
    /// the bag window's 440.
    /// </summary>
    private static XWrapContent AddList(SceneObject window, float x, float y, int width, int height, int cellWidth, int cellHeight)
    {
        var list = (SceneObject)GameLoader.Instance.LoadUIFullPathSync("Prefabs/UI/Controls/ScrollList")!;
        EngineUtils.AddChild(window, list, takeOldTransform: false);
        list.Transform.LocalPosition = new Vector3(x, -y, 0);
        var bar = list.Transform.Find("Bar")!;
        bar.LocalPosition = new Vector3(width / 2f - 5, 0, 0);
        foreach (var part in bar.Host.GetComponentsInChildren<UISprite>())
            part.height = height - 8;
        UITools.FitCollider(bar.Host);
        var view = list.GetComponentInChildren<UIPanel>()!;
        view.depth = 5;
        view.baseClipRegion = new Vector4(0, 0, width - 16, height);
        var rows = list.GetComponentInChildren<XWrapContent>()!;
        rows.cellWidth = cellWidth;
        rows.cellHeight = cellHeight;
        return rows;
    }

    /// <summary>
    /// Builds the template for the bag's cells and gives the cell references to the parts it
    /// changes later. The number has depth 7 to stay above the selection frame at 6.
    /// </summary>
    private BagCell CreateSlot(SceneObject window)
    {
        var slot = CreateHidden(window, "slot", 47, 47);
        var cell = slot.Host.AddComponent<BagCell>();
        cell.Background = AddIcon(slot, "quality_1", 41);
        cell.Icon = AddIcon(slot, "apple", 38);
        var frame = new UISprite { atlas = Atlas, spriteName = "slot_on", type = UISpriteType.Sliced };
        cell.SelectionFrame = Centered(AddWidget(frame, slot.Host, 0, 0, 47, 47, 6));
        cell.Number = AddText("", slot.Host, 20, 19, 11, Cream, 7);
        cell.Number.pivot = UIPivot.BottomRight;
        cell.Number.effectStyle = UITextEffect.Outline;
        return cell;
    }

    private HeroCell CreateRow(SceneObject window)
    {
        var row = CreateHidden(window, "card", 328, 40);
        var cell = row.Host.AddComponent<HeroCell>();
        cell.Background = row;
        cell.Rank = AddText("", row.Host, -150, -10, 15, Amber, 3);
        cell.Hero = AddText("", row.Host, -96, -10, 15, depth: 3);
        cell.Level = AddText("", row.Host, 96, -10, 15, Muted, 3);
        return cell;
    }

    private SceneObject AddCard(SceneObject window, string text)
    {
        var card = CreateHidden(window, "card", 300, 42);
        // A card is shown itself and is not a template, so it has to be made active after
        // CreateHidden.
        card.Host.SetActive(true);
        AddText(text, card.Host, -134, -10, 15, depth: 3);
        return card.Host;
    }

    /// <summary>Creates an inactive sprite with its pivot in the centre, as a template for copies.</summary>
    private UISprite CreateHidden(SceneObject window, string sprite, int width, int height)
    {
        var background = Centered(AddSprite(sprite, window, 0, 0, width, height, 1));
        UITools.FitCollider(background.Host);
        background.Host.SetActive(false);
        return background;
    }

    /// <summary>
    /// Names beginning with 'q' are the quality backdrops and lie one above the slot; others lie
    /// two above, so the goods cover their backdrop. A goods icon whose name starts with 'q' would
    /// end up level with it.
    /// </summary>
    private UISprite AddIcon(UISprite slot, string name, int size) =>
        Centered(AddWidget(new UISprite { atlas = Icons, spriteName = name }, slot.Host, 0, 0, size, size,
            slot.depth + (name[0] == 'q' ? 1 : 2)));

    private static UISprite Centered(UISprite sprite)
    {
        sprite.pivot = UIPivot.Center;
        return sprite;
    }

    /// <summary>
    /// Loaded at the first use and then kept for this scene.
    /// </summary>
    private UIAtlas Icons => field ??= UIAtlas.FromFolder(ContentPath("pictures", "icons"))!;

    private void AddPages(SceneObject window)
    {
        var marks = new SceneObject("Marks", window);
        marks.Transform.LocalPosition = new Vector3(170, -240, 0);
        var background = AddWidget(new UIWidget(), marks, 0, 0, 24, 24, 0);
        background.pivot = UIPivot.Center;
        var bar = new GScrollBarPageList
        {
            backgroundWidget = background,
            background = Centered(AddSprite("radio_off", marks, 0, 0, 18, 18, 1, UISpriteType.Simple)),
            foreground = Centered(AddSprite("radio_on", marks, 0, 0, 18, 18, 2, UISpriteType.Simple)),
            ItemCount = 18,
            ItemPerPage = 4,
        };
        marks.AddComponent(bar);
        UITools.FitCollider(marks).Size = new Vector3(140, 24, 0);
        var page = AddText("", window, 120, 130, 22);
        // Page counts from 0, so the text adds one: GotoPage(2) below stands for page 3. The
        // handler is added before that call so that it can fill the label, which starts empty.
        bar.onChange.Add(new TemplateCall(() => page.text = $"Page {bar.Page + 1} of {bar.PageCount}"));
        bar.GotoPage(2);
    }

    private sealed record Item(string Icon, string Number, int Quality);

    private sealed record Hero(string Rank, string Name, string Level);

    private sealed class BagCell : XBaseCell
    {
        public UISprite Background = null!, Icon = null!, SelectionFrame = null!;
        public UILabel Number = null!;

        public override void OnRefreshItemData(object? data)
        {
            if (data is not Item item)
                return;
            // Cells are reused, so a refresh sets every part again, also for an empty slot; a part
            // left out would still show the item the cell held before.
            Background.offScreen = Icon.offScreen = item.Icon.Length == 0;
            // Quality must lie between 1 and 5; 1 takes the first sprite.
            Background.spriteName = BackgroundSprites[item.Quality - 1];
            Icon.spriteName = item.Icon;
            Number.text = item.Icon.Length == 0 ? "" : item.Number;
        }

        public override void OnSelectedItem(bool selected) => SelectionFrame.offScreen = !selected;

        private static readonly string[] BackgroundSprites = ["quality_1", "quality_2", "quality_3", "quality_4", "quality_5"];
    }

    private sealed class HeroCell : XBaseCell
    {
        public UISprite Background = null!;
        public UILabel Rank = null!, Hero = null!, Level = null!;

        public override void OnRefreshItemData(object? data)
        {
            if (data is Hero hero)
            {
                Rank.text = hero.Rank;
                Hero.text = hero.Name;
                Level.text = hero.Level;
            }
        }

        public override void OnSelectedItem(bool selected) => Background.spriteName = selected ? "card_on" : "card";
    }
}
