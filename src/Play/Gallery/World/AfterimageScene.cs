namespace Dawnmere.Play.Gallery;

/// <summary>A warrior who charges to and fro, and what he leaves in the air.</summary>
public sealed class AfterimageScene : TerrainScene
{
    private const float Round = 1.6f, Charge = 0.3f;
    private const int Way = 450;

    private GSprite _hero = null!;
    private double _next;
    private int _side = -1;

    public override string Name => "afterimages";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        if (GameTime.Time < _next)
            return;
        _next = GameTime.Time + Round;
        _side = -_side;
        _hero.Rotation = Angles.FromEuler(0, 90 * _side, 0);
        _hero.The3DGameObject!.GetOrAddComponent<LeaderMove>().Init(_hero, PlaceOn(_side), (int)(Center.Z * 100), Charge, 0, 0, isBeiTui: false);
    }

    protected override void BuildContent()
    {
        const int Id = 100;
        _next = GameTime.Time + Round;
        FrameRow(8, 4);
        Global.Data.OtherRoles[Id] = new RoleData
        { RoleID = Id, GoodsDataList = [Global.GetFakeEquipGoodsData(3003, 0, 0)!, Global.GetFakeEquipGoodsData(2041, 0, 0)!], BufferDataList = [] };
        _hero = new GSprite
        { Name = "Role_100", SpriteType = GSpriteTypes.Other, RoleID = Id, VLife = 1, VLifeMax = 1, Coordinate = new Point(PlaceOn(-1), (int)(Center.Z * 100)) };
        _hero.Start();
    }

    private int PlaceOn(int side) => (int)(Center.X * 100) + side * Way / 2;
}
