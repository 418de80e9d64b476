/*
 * Checks two list controls in a view 400 units high and wide. XWrapContent moves a few cells along
 * with the scrolling and fills them with new data, so its tests compare the texts of the cells
 * inside the view instead of counting objects. ListBox holds real objects, and its tests check
 * positions, selection and reported changes. Scrolling, springing back and animation take time, so
 * Step must run before their result is read, while some refreshes are checked without a step
 * because they must work at once.
 */
using System.Numerics;
using Xunit;

namespace Dawnmere.Game.Tests.Ui;

/// <summary>XWrapContent, which shows a list of any length with a few cells, and ListBox, of which one item can be selected.</summary>
public sealed class ListTests : ControlTestBase
{
    /// <summary>
    /// Set by CreateList, so it belongs to the list created last.
    /// </summary>
    private UIScrollView _view = null!;

    /// <summary>The texts of the visible cells in order, for example "0 1 2!". The selected one has an exclamation mark.</summary>
    private static string VisibleItems(XWrapContent list, bool vertical = true) => string.Join(' ', list.MChildren
        .Where(cell => cell.Host.ActiveInHierarchy && list.GetComponentInParent<UIPanel>()!.IsVisible(cell.Transform.Position))
        .OrderBy(cell => vertical ? -cell.Transform.Position.Y : cell.Transform.Position.X).ThenBy(static cell => cell.Transform.Position.X)
        .Select(static cell => ((Cell)cell).Text + (((Cell)cell).IsSelected ? "!" : "")));

    /// <summary>
    /// Builds a clipped panel with a scroll view, an inactive cell template and the rows object
    /// that carries the list. Cells are 90 units in size and four rows fit into the view. The
    /// caller still has to fill the list with InitItemData.
    /// </summary>
    private XWrapContent CreateList(XWrapContent.Movement movement, int perLine = 1, bool isAnimated = false)
    {
        var panel = new SceneObject("view", Top)
            .AddComponent(new UIPanel
            {
                clipping = UIClipping.SoftEdges,
                clipSoftness = Vector2.Zero,
                baseClipRegion = new Vector4(0, 0, 400, 400)
            });
        // Relies on the order of the enum, in which the vertical movements come last.
        var isVertical = movement >= XWrapContent.Movement.VerticalUp;
        // The pivot is the corner where item 0 belongs: the bottom for VerticalDown, the right for
        // HorizontalRight and the top left for the others.
        _view = panel.Host.AddComponent(new UIScrollView
        {
            movement = isVertical ? UIScrollMovement.Vertical : UIScrollMovement.Horizontal,
            contentPivot =
                movement switch
                {
                    XWrapContent.Movement.HorizontalRight => UIPivot.TopRight,
                    XWrapContent.Movement.VerticalDown => UIPivot.BottomLeft,
                    _ => UIPivot.TopLeft
                },
        });
        var template = new SceneObject("cell", Top);
        // Keeps the template itself from being shown or clicked.
        template.SetActive(false);
        template.AddComponent(new UIWidget()).Resize(90, 90);
        template.AddComponent(new BoxCollider { Size = new Vector3(90, 90, 0), IsTrigger = true });
        var rows = new SceneObject("rows", panel.Host);
        // Centers the columns in the view.
        rows.Transform.LocalPosition = new Vector3(isVertical ? (perLine - 1) * -50 : 0, 0, 0);
        return rows.AddComponent(new XWrapContent
        {
            movement = movement,
            maxLineCount = perLine,
            itemTemp = template.AddComponent<Cell>(),
            mWidget = new SceneObject("size", rows).AddComponent<UIWidget>(),
            startWithAnimation = isAnimated,
        });
    }

    [Theory]
    [InlineData(XWrapContent.Movement.VerticalUp, 1, 5, "0 1 2 3", "500 501 502 503", "996 997 998 999")]
    [InlineData(XWrapContent.Movement.VerticalUp, 3, 15, "0 1 2 3 4 5 6 7 8 9 10 11", "990 991 992 993 994 995 996 997 998 999",
        "990 991 992 993 994 995 996 997 998 999")]
    [InlineData(XWrapContent.Movement.VerticalDown, 1, 5, "3 2 1 0", "503 502 501 500", "999 998 997 996")]
    [InlineData(XWrapContent.Movement.HorizontalLeft, 1, 5, "0 1 2 3", "500 501 502 503", "996 997 998 999")]
    [InlineData(XWrapContent.Movement.HorizontalRight, 1, 5, "3 2 1 0", "503 502 501 500", "999 998 997 996")]
    public void Long_list_reuses_a_few_cells(XWrapContent.Movement movement, int perLine, int cells, string start,
        string middle, string end)
    {
        var list = CreateList(movement, perLine);
        var vertical = movement >= XWrapContent.Movement.VerticalUp;
        list.InitItemData(Enumerable.Range(0, 1000));
        Step(2);
        Assert.Equal((cells, start), (list.Count, VisibleItems(list, vertical)));
        list.MoveTo(500);
        Step(200);
        Assert.Equal(middle, VisibleItems(list, vertical));
        // A target past the end stops with the last line at the edge of the view, not with an
        // empty view.
        list.MoveTo(5000);
        Step(200);
        Assert.Equal((cells, end), (list.Count, VisibleItems(list, vertical)));
        // The way back checks that cells are also reused in the other direction.
        list.MoveTo(0);
        Step(200);
        Assert.Equal(start, VisibleItems(list, vertical));
    }

    [Fact]
    public void Dragging_stops_at_the_last_item()
    {
        var list = CreateList(XWrapContent.Movement.VerticalUp);
        list.InitItemData(Enumerable.Range(0, 7));
        Step(2);
        // Each drag covers 300 units, from -150 to 150. Only three of the seven rows are out of
        // view, so the later drags pull beyond the end.
        for (var i = 0; i < 4; i++)
        {
            Point(0, -150);
            Press(true);
            for (var y = -150; y <= 150; y += 50)
                Point(0, y);
            Press(false);
            // Gives the view time to spring back to the last item after the release.
            Step(60);
        }
        Assert.Equal("3 4 5 6", VisibleItems(list));
        // With fewer items the view scrolls back to the new end.
        list.RefreshItemData(new[] { "a", "b", "c", "d", "e", "f" });
        // No step comes between the refresh and this check, so the position must be corrected by
        // the refresh itself.
        Assert.Equal("c d e f", VisibleItems(list));
        list.RefreshItemData(new[] { "a" });
        Step(60);
        Assert.Equal("a", VisibleItems(list));
        // An empty list shows no cell, and the next refresh must bring the cells back from the
        // first item on.
        list.RefreshItemData(Array.Empty<string>());
        Assert.Equal("", VisibleItems(list));
        list.RefreshItemData(Enumerable.Range(0, 30));
        Assert.Equal("0 1 2 3", VisibleItems(list));
    }

    [Fact]
    public void List_shortened_while_scrolling_stays_visible()
    {
        var list = CreateList(XWrapContent.Movement.VerticalUp);
        list.InitItemData(Enumerable.Range(0, 100));
        Step(2);
        list.MoveTo(12);
        // Five steps leave the scrolling unfinished. The refresh then removes row 12, its target,
        // and the view has to end at the last four of ten items.
        Step(5);
        list.RefreshItemData(Enumerable.Range(0, 10));
        Step(200);
        Assert.Equal("6 7 8 9", VisibleItems(list));
        // A list that fits into the view cannot be dragged.
        list.RefreshItemData(Enumerable.Range(0, 100));
        list.MoveTo(50);
        Step(200);
        // Shrinks the list far above the current position, so the view must return to the start
        // before the drag can be judged.
        list.RefreshItemData(Enumerable.Range(0, 3));
        Point(0, 0);
        Press(true);
        // Moves 190 units in five parts, almost half the view, which would shift three short rows
        // visibly if they could be dragged.
        for (var y = 0; y <= 190; y += 38)
            Point(0, y);
        Press(false);
        Step(100);
        Assert.Equal("0 1 2", VisibleItems(list));
    }

    [Fact]
    public void Selection_stays_with_its_item()
    {
        var list = CreateList(XWrapContent.Movement.VerticalUp);
        var selections = new List<object?>();
        list.OnSelectItemHandler = selections.Add;
        list.InitItemData(Enumerable.Range(0, 100));
        Step(2);
        list.MChildren[1].Click();
        // The second click on the selected cell is not reported, as the list of selections at the
        // end shows.
        list.MChildren[1].Click();
        Assert.Equal("0 1! 2 3", VisibleItems(list));
        list.SelectItemIndex = 3;
        Assert.Equal("0 1 2 3!", VisibleItems(list));
        list.MoveTo(50);
        Step(200);
        // The cells are reused for other items here, so a mark kept in the cell instead of with
        // the index would show up on one of these.
        Assert.Equal("50 51 52 53", VisibleItems(list));
        list.MoveTo(2);
        Step(200);
        Assert.Equal("2 3! 4 5", VisibleItems(list));
        list.SelectItemIndex = -1;
        // Clearing with -1 reports null, which string.Join turns into nothing. The three reports
        // 1, 3 and null therefore read "1 3 " with a space at the end.
        Assert.Equal(("2 3 4 5", "1 3 "), (VisibleItems(list), string.Join(' ', selections)));
    }

    [Fact]
    public void List_without_a_size_widget_scrolls_to_a_row()
    {
        var list = CreateList(XWrapContent.Movement.VerticalUp);
        // Without this widget row 0 is not moved to the top edge. It lies just below the middle,
        // so only rows 0 and 1 are in view at first.
        list.mWidget = null;
        list.InitItemData(Enumerable.Range(0, 100));
        Step(2);
        Assert.Equal("0 1", VisibleItems(list));
        list.MoveTo(50);
        Step(200);
        // Row 50 is where row 0 was, so two rows are visible above it.
        Assert.Equal("48 49 50 51", VisibleItems(list));
    }

    [Fact]
    public void Opening_animation_shows_row_by_row()
    {
        var list = CreateList(XWrapContent.Movement.VerticalUp, isAnimated: true);
        list.InitItemData(Enumerable.Range(0, 100));
        Step(15);
        var alphas = list.MChildren.Select(static cell => cell.GetComponent<UIWidget>()!.alpha).ToArray();
        // After 15 steps the rows are at different stages, and a row further down is fainter.
        Assert.True(alphas[0] > alphas[1] && alphas[1] > alphas[3]);
        Step(60);
        Assert.Equal("0 1 2 3", VisibleItems(list));
        // Opacity is checked apart from the texts, since VisibleItems looks only at active state
        // and position.
        Assert.All(list.MChildren, static cell => Assert.Equal(1, cell.GetComponent<UIWidget>()!.alpha));
        list.MoveTo(10);
        Step(200);
        Assert.Equal("10 11 12 13", VisibleItems(list));
        // New items replace the old ones during the opening animation.
        list.InitItemData(Enumerable.Range(0, 100));
        // Nine steps are fewer than the 15 after which the animation was still running above, so
        // the refresh falls into it.
        Step(9);
        list.RefreshItemData(Enumerable.Range(200, 100));
        Assert.Equal("200 201 202 203", VisibleItems(list));
        // The list can be scrolled during the opening animation.
        list.InitItemData(Enumerable.Range(0, 100));
        // Called with no step after the filling, so the animation has hardly begun when the
        // scrolling starts.
        list.MoveTo(50);
        Step(200);
        Assert.Equal("50 51 52 53", VisibleItems(list));
    }

    [Fact]
    public void Hidden_list_can_be_filled()
    {
        var list = CreateList(XWrapContent.Movement.VerticalUp);
        // The list is filled before it was ever active in a step. One step after showing it must
        // be enough to place the cells.
        _view.Host.SetActive(false);
        list.InitItemData(Enumerable.Range(0, 9));
        _view.Host.SetActive(true);
        Step();
        Assert.Equal("0 1 2 3", VisibleItems(list));
    }

    [Theory]
    [InlineData(ListBox.Arrangement.Horizontal, 2, "0,0 200,0 0,-100 200,-100 0,-200")]
    [InlineData(ListBox.Arrangement.Vertical, 2, "0,0 0,-100 200,0 200,-100 400,0")]
    [InlineData(ListBox.Arrangement.Horizontal, 0, "0,0 200,0 400,0 600,0 800,0")]
    public void List_box_arranges_visible_items_in_a_grid(ListBox.Arrangement arrangement, int perLine, string positions)
    {
        var box = new SceneObject("box",
            Top).AddComponent(new ListBox { arrangement = arrangement, maxPerLine = perLine, cellHeight = 100 });
        var items = Enumerable.Range(0, 6).Select(static i => new SceneObject(i.ToString())).ToArray();
        // A hidden item leaves no gap. In the first case item 4 takes the place at 200,-100 that
        // item 3 would have had.
        items[3].SetActive(false);
        foreach (var item in items)
            box.Items.Add(item);
        Step();
        // Horizontal fills a row before going down, Vertical a column before going right, each
        // turning after maxPerLine items. With 0 there is no turn and all stay in one row.
        Assert.Equal(positions, string.Join(' ', items.Where(static item => item.ActiveSelf)
            .Select(static item => $"{item.Transform.LocalPosition.X},{item.Transform.LocalPosition.Y}")));
    }

    [Fact]
    public void List_box_arranged_while_hidden_is_in_order()
    {
        var page = new SceneObject("page", Top);
        var box = new SceneObject("box", page).AddComponent(new ListBox());
        box.Items.Add(new SceneObject("first"));
        box.Items.Add(new SceneObject("second"));
        Step();
        box.SelectedIndex = 1;
        box.cellWidth = 50;
        page.SetActive(false);
        // Arranges at once, as no step follows. The items are inactive only through their page, so
        // they still count: the second one stands at 50, the new cell width.
        box.Reposition();
        Assert.Equal(("second", 50f), (box.SelectedItem?.Name, box.SelectedItem?.Transform.LocalPosition.X));
    }

    [Fact]
    public void List_box_may_be_cleared_by_its_selection_handler()
    {
        var box = new SceneObject("box", Top).AddComponent(new ListBox());
        var changes = 0;
        box.SelectionChanged = (_, _) =>
        {
            changes++;
            // Clears the box from within its own report. The count of one shows that this inner
            // call does not report again, which would otherwise recurse.
            box.Items.Clear();
        };
        box.Items.Add(new SceneObject("first"));
        box.Items.Clear();
        Assert.Equal((1, 0), (changes, box.Items.Count));
    }

    [Fact]
    public void List_box_keeps_its_selection_when_items_change()
    {
        // The items below have no collider of their own, so ItemAutoCollider is what lets the
        // pointer hit them. A cell width of 120 puts them at 0, 120 and 240.
        var box = new SceneObject("box", Top).AddComponent(new ListBox { cellWidth = 120, ItemAutoCollider = true });
        var changes = 0;
        box.SelectionChanged = (_, _) => changes++;
        // The third item differs from the others only in its name, so the name is what makes the
        // box ignore a click on it.
        foreach (var name in new[] { "a", "b", "GGoodIcon" })
        {
            var item = new SceneObject(name);
            item.AddComponent<UIWidget>();
            box.Items.Add(item);
        }
        Step(2);
        Click(120, 0);
        Click(120, 0);
        // Item icons handle clicks themselves.
        Click(240, 0);
        Assert.Equal(("b", 1, 2), (box.SelectedItem?.Name, box.SelectedIndex, changes));
        // The new object inherits the selection at index 1, and this counts as a change although
        // the index stays.
        Assert.True(box.Replace(1, new SceneObject("c")));
        Assert.Equal(("c", 3), (box.SelectedItem?.Name, changes));
        // Inserting before the selected item moves it from index 1 to 2 without a report. A
        // Transform is accepted in place of its object.
        box.Items.Insert(1, new SceneObject("d").Transform);
        Assert.Equal("a d c GGoodIcon", string.Join(' ', Enumerable.Range(0, box.Items.Count).Select(i => box.Items[i]!.Name)));
        // Scripts may send the command without an index. The item is then inserted at the start.
        Assert.Equal("e", ((SceneObject)box.CollectionChanged(ObservableCollection.CC_Insert, new SceneObject("e"))!).Name);
        Assert.Equal("e", box.Items[0]!.Name);
        // Removes "e", so "c" is at index 2 again. Removing "c" itself clears the selection and
        // gives the fourth report.
        box.Items.RemoveAt(0);
        box.Items.RemoveAt(2);
        Assert.Equal((null, -1, 4, 3), (box.SelectedItem, box.SelectedIndex, changes, box.Items.Count));
        box.Items.Clear();
        Step();
        // Clear reports once more even though nothing was selected. The step before lets the
        // objects leave the box as well.
        Assert.Equal((0, 0, 5), (box.Items.Count, box.Transform.ChildCount, changes));
    }

    /// <summary>
    /// Makes the state of a cell readable as text for VisibleItems. Null data shows as "-", so a
    /// cell filled without an item stands out in a comparison.
    /// </summary>
    private sealed class Cell : XBaseCell
    {
        public string Text = "";
        public bool IsSelected;

        public override void OnRefreshItemData(object? data) => Text = data?.ToString() ?? "-";

        public override void OnSelectedItem(bool selected) => IsSelected = selected;
    }
}
