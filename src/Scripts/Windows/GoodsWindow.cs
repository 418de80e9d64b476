namespace Dawnmere.Scripts.Windows;

/// <summary>A window with things in it: a look tells what they are, a right click does the obvious.</summary>
public abstract class GoodsWindow : DefaultPanel
{
    private const int FirstOther = 100, FirstWeapon = 11, LastWeapon = 21;

    public GoodsTip Tip = null!;
    public GButton CloseBtn = null!;

    [NotBound] protected readonly List<GoodsSlot> Slots = [];

    internal static bool IsGear(GoodVO row) => row.Categoriy < FirstOther;

    /// <summary>Weapons of all kinds share one place.</summary>
    internal static int PlaceOf(GoodVO row) => row.Categoriy is >= FirstWeapon and <= LastWeapon ? FirstWeapon : row.Categoriy;

    internal static GoodVO? WornInPlaceOf(GoodVO row) => (Global.Data.roleData?.GoodsDataList ?? []).Where(static item => item.Using > 0)
        .Select(static item => ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID)).FirstOrDefault(other => other != null && PlaceOf(other) == PlaceOf(row));

    public override void OnEnter(object?[] args) => Redraw();

    protected override void InitializeComponent()
    {
        base.InitializeComponent();
        CloseBtn.OnClick = _ => Close();
        RegisterUIEvent(EventType.RefreshGoodsCount, _ => Redraw());
        RegisterUIEvent(EventType.RefreshRoleAttributeUIData, _ => Redraw());
    }

    protected abstract void Redraw();

    protected override void OnUpdate()
    {
        base.OnUpdate();
        var item = Slots.Find(static slot => slot.Item != null && slot.IsHovered)?.Item;
        Tip.Show(item);
        if (item != null && Input.IsButtonDown(1)) Use(item);
    }

    private static void Use(GoodsData item)
    {
        if (ConfigGoods.GetGoodsXmlNodeByID(item.GoodsID) is not { } row)
            return;
        var (game, id) = (GameInstance.Game, Global.Data.roleData!.RoleID);
        if (item.Using > 0) game.Send(TCPGameServerCmds.CMD_SPR_UNLOAD_EQUIP_NEW, $"{id}:{item.Id}", inWorld: true);
        else if (IsGear(row)) game.Send(TCPGameServerCmds.CMD_SPR_LOAD_EQUIP_NEW, $"{id}:{item.Id}:0", inWorld: true);
        else if (row.ExecMagic.Length > 0) game.Send(TCPGameServerCmds.CMD_SPR_USEGOODS, new CS_SprUseGoods { RoleId = id, DbId = item.Id, GoodsId = item.GoodsID, UseNum = 1 }, inWorld: true);
    }
}
