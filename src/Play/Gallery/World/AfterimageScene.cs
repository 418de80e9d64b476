/*
 * Sends a sprite to and fro across a meadow on a timer. BuildContent stores the role's data,
 * starts the sprite at the negative end of its track and sets the first deadline. At each deadline
 * Update flips the side, turns the sprite and starts a LeaderMove towards the new end.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>Afterimages of a warrior, charging to and fro.</summary>
public sealed class AfterimageScene : TerrainScene
{
    private const float ChargeInterval = 1.6f;
    private const float ChargeDuration = 0.3f;
    private const int ChargeDistance = 450;

    private GSprite _hero = null!;
    private double _nextCharge;
    private int _side = -1;

    public override string Name => "afterimages";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        if (GameTime.Time < _nextCharge)
            return;
        _nextCharge = GameTime.Time + ChargeInterval;
        // The sprite starts at side -1, so the first flip gives 1: a turn to 90 degrees and a
        // charge towards positive X.
        _side = -_side;
        _hero.Rotation = Angles.FromEuler(0, 90 * _side, 0);
        _hero.The3DGameObject!.GetOrAddComponent<LeaderMove>()
            .Init(_hero, GetSideX(_side), (int)(Center.Z * 100), ChargeDuration, 0, 0, isBeiTui: false);
    }

    protected override void BuildContent()
    {
        const int RoleID = 100;
        _nextCharge = GameTime.Time + ChargeInterval;
        FrameArea(8, 4);
        Global.Data.OtherRoles[RoleID] = new RoleData
        {
            RoleID = RoleID,
            GoodsDataList = [Global.GetFakeEquipGoodsData(3003, 0, 0)!, Global.GetFakeEquipGoodsData(2041, 0, 0)!],
            BufferDataList = []
        };
        _hero = new GSprite
        {
            Name = "Role_100",
            SpriteType = GSpriteTypes.Other,
            RoleID = RoleID,
            VLife = 1,
            VLifeMax = 1,
            Coordinate = new Point(GetSideX(-1), (int)(Center.Z * 100))
        };
        _hero.Start();
    }

    /// <summary>
    /// In hundredths of a world unit, like Coordinate: a centre at X 32 gives 3200 - 225 = 2975 and
    /// 3200 + 225 = 3425.
    /// </summary>
    private int GetSideX(int side) => (int)(Center.X * 100) + side * ChargeDistance / 2;
}
