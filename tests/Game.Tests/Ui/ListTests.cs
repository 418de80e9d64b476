using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>Lists: the one of any length that moves a few cells about, and the box of which one item is chosen.</summary>
public sealed class ListTests : ControlStage
{
    private UIScrollView _view = null!;

    /// <summary>What stands in view from the start on, as "0 1 2".</summary>
    private static string Seen(XWrapContent list, bool vertical = true) => string.Join(' ', list.MChildren
        .Where(cell => cell.Host.ActiveInHierarchy && list.GetComponentInParent<UIPanel>()!.IsVisible(cell.Transform.Position))
        .OrderBy(cell => vertical ? -cell.Transform.Position.Y : cell.Transform.Position.X).ThenBy(static cell => cell.Transform.Position.X)
        .Select(static cell => ((Cell)cell).Shown + (((Cell)cell).IsChosen ? "!" : "")));

    private XWrapContent List(XWrapContent.Movement movement, int perLine = 1, bool opens = false)
    {
        var panel = new SceneObject("view", Top)
            .AddComponent(new UIPanel { clipping = UIClipping.SoftEdges, clipSoftness = Vector2.Zero,
                baseClipRegion = new Vector4(0, 0, 400, 400) });
        var isVertical = movement >= XWrapContent.Movement.VerticalUp;
        _view = panel.Host.AddComponent(new UIScrollView
        {
            movement = isVertical ? UIScrollMovement.Vertical : UIScrollMovement.Horizontal,
            contentPivot =
                movement switch { XWrapContent.Movement.HorizontalRight => UIPivot.TopRight,
                    XWrapContent.Movement.VerticalDown => UIPivot.BottomLeft, _ => UIPivot.TopLeft },
        });
        var template = new SceneObject("cell", Top);
        template.SetActive(false);
        template.AddComponent(new UIWidget()).Resize(90, 90);
        template.AddComponent(new BoxCollider { Size = new Vector3(90, 90, 0), IsTrigger = true });
        var rows = new SceneObject("rows", panel.Host);
        // Its columns stand in the middle of the view.
        rows.Transform.LocalPosition = new Vector3(isVertical ? (perLine - 1) * -50 : 0, 0, 0);
        return rows.AddComponent(new XWrapContent
        {
            movement = movement,
            maxLineCount = perLine,
            itemTemp = template.AddComponent<Cell>(),
            mWidget = new SceneObject("size", rows).AddComponent<UIWidget>(),
            startWithAnimation = opens,
        });
    }

    [Theory]
    [InlineData(XWrapContent.Movement.VerticalUp, 1, 5, "0 1 2 3", "500 501 502 503", "996 997 998 999")]
    [InlineData(XWrapContent.Movement.VerticalUp, 3, 15, "0 1 2 3 4 5 6 7 8 9 10 11", "990 991 992 993 994 995 996 997 998 999",
        "990 991 992 993 994 995 996 997 998 999")]
    [InlineData(XWrapContent.Movement.VerticalDown, 1, 5, "3 2 1 0", "503 502 501 500", "999 998 997 996")]
    [InlineData(XWrapContent.Movement.HorizontalLeft, 1, 5, "0 1 2 3", "500 501 502 503", "996 997 998 999")]
    [InlineData(XWrapContent.Movement.HorizontalRight, 1, 5, "3 2 1 0", "503 502 501 500", "999 998 997 996")]
    public void A_thousand_items_are_shown_by_a_handful_of_cells(XWrapContent.Movement movement, int perLine, int cells, string start,
        string middle, string end)
    {
        var list = List(movement, perLine);
        var vertical = movement >= XWrapContent.Movement.VerticalUp;
        list.InitItemData(Enumerable.Range(0, 1000));
        Step(2);
        Assert.Equal((cells, start), (list.Count, Seen(list, vertical)));
        list.MoveTo(500);
        Step(200);
        Assert.Equal(middle, Seen(list, vertical));
        list.MoveTo(5000);
        Step(200);
        Assert.Equal((cells, end), (list.Count, Seen(list, vertical)));
        list.MoveTo(0);
        Step(200);
        Assert.Equal(start, Seen(list, vertical));
    }

    [Fact]
    public void Dragging_ends_where_the_data_ends()
    {
        var list = List(XWrapContent.Movement.VerticalUp);
        list.InitItemData(Enumerable.Range(0, 7));
        Step(2);
        for (var i = 0; i < 4; i++)
        {
            Point(0, -150);
            Press(true);
            for (var y = -150; y <= 150; y += 50)
                Point(0, y);
            Press(false);
            Step(60);
        }
        Assert.Equal("3 4 5 6", Seen(list));
        // Shorter data pulls the view back with it, and the cells are where the data is.
        list.RefreshItemData(new[] { "a", "b", "c", "d", "e", "f" });
        Assert.Equal("c d e f", Seen(list));
        list.RefreshItemData(new[] { "a" });
        Step(60);
        Assert.Equal("a", Seen(list));
        list.RefreshItemData(Array.Empty<string>());
        Assert.Equal("", Seen(list));
        list.RefreshItemData(Enumerable.Range(0, 30));
        Assert.Equal("0 1 2 3", Seen(list));
    }

    [Fact]
    public void A_list_that_becomes_shorter_while_it_glides_stays_in_view()
    {
        var list = List(XWrapContent.Movement.VerticalUp);
        list.InitItemData(Enumerable.Range(0, 100));
        Step(2);
        list.MoveTo(12);
        Step(5);
        list.RefreshItemData(Enumerable.Range(0, 10));
        Step(200);
        Assert.Equal("6 7 8 9", Seen(list));
        // Nor can one that fits into the view be dragged out of it.
        list.RefreshItemData(Enumerable.Range(0, 100));
        list.MoveTo(50);
        Step(200);
        list.RefreshItemData(Enumerable.Range(0, 3));
        Point(0, 0);
        Press(true);
        for (var y = 0; y <= 190; y += 38)
            Point(0, y);
        Press(false);
        Step(100);
        Assert.Equal("0 1 2", Seen(list));
    }

    [Fact]
    public void The_choice_follows_its_item()
    {
        var list = List(XWrapContent.Movement.VerticalUp);
        var told = new List<object?>();
        list.OnSelectItemHandler = told.Add;
        list.InitItemData(Enumerable.Range(0, 100));
        Step(2);
        list.MChildren[1].Click();
        list.MChildren[1].Click();
        Assert.Equal("0 1! 2 3", Seen(list));
        list.SelectItemIndex = 3;
        Assert.Equal("0 1 2 3!", Seen(list));
        list.MoveTo(50);
        Step(200);
        Assert.Equal("50 51 52 53", Seen(list));
        list.MoveTo(2);
        Step(200);
        Assert.Equal("2 3! 4 5", Seen(list));
        list.SelectItemIndex = -1;
        Assert.Equal(("2 3 4 5", "1 3 "), (Seen(list), string.Join(' ', told)));
    }

    [Fact]
    public void A_list_that_measures_nothing_leads_to_its_rows_too()
    {
        var list = List(XWrapContent.Movement.VerticalUp);
        list.mWidget = null;
        list.InitItemData(Enumerable.Range(0, 100));
        Step(2);
        Assert.Equal("0 1", Seen(list));
        list.MoveTo(50);
        Step(200);
        // The row stands where the first one stood.
        Assert.Equal("48 49 50 51", Seen(list));
    }

    [Fact]
    public void A_list_opens_row_by_row_and_then_scrolls()
    {
        var list = List(XWrapContent.Movement.VerticalUp, opens: true);
        list.InitItemData(Enumerable.Range(0, 100));
        Step(15);
        var alphas = list.MChildren.Select(static cell => cell.GetComponent<UIWidget>()!.alpha).ToArray();
        Assert.True(alphas[0] > alphas[1] && alphas[1] > alphas[3]);
        Step(60);
        Assert.Equal("0 1 2 3", Seen(list));
        Assert.All(list.MChildren, static cell => Assert.Equal(1, cell.GetComponent<UIWidget>()!.alpha));
        list.MoveTo(10);
        Step(200);
        Assert.Equal("10 11 12 13", Seen(list));
        // New data in the middle of an opening finds every cell in its place.
        list.InitItemData(Enumerable.Range(0, 100));
        Step(9);
        list.RefreshItemData(Enumerable.Range(200, 100));
        Assert.Equal("200 201 202 203", Seen(list));
        // Nor is a row missing that is asked for meanwhile.
        list.InitItemData(Enumerable.Range(0, 100));
        list.MoveTo(50);
        Step(200);
        Assert.Equal("50 51 52 53", Seen(list));
    }

    [Fact]
    public void A_list_that_is_hidden_can_be_filled()
    {
        var list = List(XWrapContent.Movement.VerticalUp);
        _view.Host.SetActive(false);
        list.InitItemData(Enumerable.Range(0, 9));
        _view.Host.SetActive(true);
        Step();
        Assert.Equal("0 1 2 3", Seen(list));
    }

    [Theory]
    [InlineData(ListBox.Arrangement.Horizontal, 2, "0,0 200,0 0,-100 200,-100 0,-200")]
    [InlineData(ListBox.Arrangement.Vertical, 2, "0,0 0,-100 200,0 200,-100 400,0")]
    [InlineData(ListBox.Arrangement.Horizontal, 0, "0,0 200,0 400,0 600,0 800,0")]
    public void A_list_box_puts_its_items_into_cells(ListBox.Arrangement arrangement, int perLine, string places)
    {
        var box = new SceneObject("box",
            Top).AddComponent(new ListBox { arrangement = arrangement, maxPerLine = perLine, cellHeight = 100 });
        var items = Enumerable.Range(0, 6).Select(static i => new SceneObject(i.ToString())).ToArray();
        items[3].SetActive(false);
        foreach (var item in items)
            box.Items.Add(item);
        Step();
        Assert.Equal(places, string.Join(' ', items.Where(static item => item.ActiveSelf)
            .Select(static item => $"{item.Transform.LocalPosition.X},{item.Transform.LocalPosition.Y}")));
    }

    [Fact]
    public void A_list_box_that_is_laid_out_while_its_page_is_hidden_is_in_order_when_it_shows()
    {
        var page = new SceneObject("page", Top);
        var box = new SceneObject("box", page).AddComponent(new ListBox());
        box.Items.Add(new SceneObject("first"));
        box.Items.Add(new SceneObject("second"));
        Step();
        box.SelectedIndex = 1;
        box.cellWidth = 50;
        page.SetActive(false);
        box.Reposition();
        Assert.Equal(("second", 50f), (box.SelectedItem?.Name, box.SelectedItem?.Transform.LocalPosition.X));
    }

    [Fact]
    public void A_list_box_may_be_emptied_by_whoever_hears_of_its_choice()
    {
        var box = new SceneObject("box", Top).AddComponent(new ListBox());
        var said = 0;
        box.SelectionChanged = (_, _) =>
        {
            said++;
            box.Items.Clear();
        };
        box.Items.Add(new SceneObject("first"));
        box.Items.Clear();
        Assert.Equal((1, 0), (said, box.Items.Count));
    }

    [Fact]
    public void A_list_box_knows_what_is_chosen()
    {
        var box = new SceneObject("box", Top).AddComponent(new ListBox { cellWidth = 120, ItemAutoCollider = true });
        var said = 0;
        box.SelectionChanged = (_, _) => said++;
        foreach (var name in new[] { "a", "b", "GGoodIcon" })
        {
            var item = new SceneObject(name);
            item.AddComponent<UIWidget>();
            box.Items.Add(item);
        }
        Step(2);
        Click(120, 0);
        Click(120, 0);
        // Icons of goods have clicks of their own.
        Click(240, 0);
        Assert.Equal(("b", 1, 2), (box.SelectedItem?.Name, box.SelectedIndex, said));
        Assert.True(box.Replace(1, new SceneObject("c")));
        Assert.Equal(("c", 3), (box.SelectedItem?.Name, said));
        box.Items.Insert(1, new SceneObject("d").Transform);
        Assert.Equal("a d c GGoodIcon", string.Join(' ', Enumerable.Range(0, box.Items.Count).Select(i => box.Items[i]!.Name)));
        // A script that asks by itself names no place.
        Assert.Equal("e", ((SceneObject)box.CollectionChanged(ObservableCollection.CC_Insert, new SceneObject("e"))!).Name);
        Assert.Equal("e", box.Items[0]!.Name);
        box.Items.RemoveAt(0);
        box.Items.RemoveAt(2);
        Assert.Equal((null, -1, 4, 3), (box.SelectedItem, box.SelectedIndex, said, box.Items.Count));
        box.Items.Clear();
        Step();
        Assert.Equal((0, 0, 5), (box.Items.Count, box.Transform.ChildCount, said));
    }

    private sealed class Cell : XBaseCell
    {
        public string Shown = "";
        public bool IsChosen;

        public override void OnRefreshItemData(object? data) => Shown = data?.ToString() ?? "-";

        public override void OnSelectedItem(bool selected) => IsChosen = selected;
    }
}
