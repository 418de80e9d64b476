namespace Dawnmere.Play.Gallery;

/// <summary>Status effects. Characters: war cry, blessing, invisibility, poison and level-ups. Monsters: stun and poison.</summary>
public sealed class StatusEffectScene : TerrainScene
{
    private const float Gap = 2.7f;
    private const int WarCryBuff = 1;
    private const int BlessingBuff = 14;
    private const int StunEffect = 3;
    private const int PoisonBuff = 43;
    private const int BuffDuration = 600;

    /// <summary>In seconds.</summary>
    private const double LevelUpInterval = 4;

    private readonly List<GSprite> _shown = [];
    private GSprite _levelUpRole = null!;
    private double _nextLevelUp;

    public override string Name => "status effects";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        foreach (var sprite in _shown) sprite.OnFrameRender();
        if (_shown.Count == 0 || GameTime.Time < _nextLevelUp || !_levelUpRole.BodyObject.Exists())
            return;
        _nextLevelUp = GameTime.Time + LevelUpInterval;
        _levelUpRole.AddUpLevelEffect();
    }

    protected override void BuildContent()
    {
        LoadRecords();
        FrameArea(4 * Gap + 1, 7);
        var scene = new GScene();
        var now = Global.GetCorrectLocalTime();
        foreach (var (occupation, buff) in new[] { (0, WarCryBuff), (0, BlessingBuff), (1, 0), (2, 0), (0, 0) })
        {
            var id = 100 + _shown.Count;
            var role = Global.Data.OtherRoles[id] = new RoleData
            {
                RoleID = id,
                RoleSex = occupation % 2,
                Occupation = occupation,
                GoodsDataList = [Global.GetFakeEquipGoodsData(3003, 0, 0)!, Global.GetFakeEquipGoodsData(2041 + occupation, 0, 0)!],
                BufferDataList = []
            };
            if (buff > 0) role.BufferDataList!.Add(new BufferData { BufferID = buff, StartTime = now, BufferSecs = BuffDuration });
            var sprite = CreateSprite(GSpriteTypes.Other, id);
            sprite.RoleSex = role.RoleSex;
            sprite.Occupation = occupation;
            sprite.Start();
            scene.AddMingZhongDec(sprite, role);
        }
        scene.AddHideBody(_shown[2], now, BuffDuration);
        scene.AddZhongDuStatus(_shown[3], new RoleData { ZhongDuStart = now, ZhongDuSeconds = BuffDuration });
        _levelUpRole = _shown[4];
        foreach (var buff in new[] { StunEffect, PoisonBuff })
        {
            var boar = CreateSprite(GSpriteTypes.Monster, 100 + _shown.Count);
            boar.ExtensionID = 103;
            boar.MonsterStart();
            boar.LoadMonsterBody();
            boar.AddBuff(buff, now + BuffDuration * 1000L);
            boar.ShowColorByAllBuffs();
        }
        scene.Close();
    }

    private GSprite CreateSprite(GSpriteTypes kind, int id)
    {
        var index = _shown.Count;
        var sprite = new GSprite
        {
            Name = $"Role_{id}",
            SpriteType = kind,
            RoleID = id,
            VLife = 1,
            VLifeMax = 1,
            Coordinate = new Point((int)((Center.X + (index % 4 - 1.5f) * Gap) * 100),
                (int)((Center.Z + (index < 4 ? -1.8f : 2.2f)) * 100)),
            Rotation = Angles.FromEuler(0, 150 + index % 4 * 20, 0),
        };
        _shown.Add(sprite);
        return sprite;
    }
}
