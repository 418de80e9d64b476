using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows the range and the aim of a skill on the ground, and converts an aim into a place on the map.</summary>
public sealed class SkillJoystickManager
{
    /// <summary>Values of <see cref="MagicInfoVO.TouchType"/>: aimed in a direction, not aimed but with a visible range, aimed at a
    /// position.</summary>
    private const int DirectionTouchType = 1, RangeOnlyTouchType = 2, PositionTouchType = 3;

    private const int LoadInterval = 1000;
    private const float HeightAboveGround = 0.18f; // in m

    /// <summary>In seconds: how long the search range is shown on the ground if there is no target in it.</summary>
    private const float SearchRangeDisplayTime = 1.4f;

    /// <summary>How far the aim effect is moved towards the camera, in m for each unit of its size.</summary>
    private const float CameraOffset = 0.3f;

    private static SkillJoystickManager? _instance;

    private readonly Dictionary<int, SceneObject> _skillEffectRangeDic = [], _skillEffectDragDic = [];
    private readonly Dictionary<string, SceneObject> _loaded = [];
    private readonly HashSet<string> _requested = [];
    private readonly (string Name, float Size) _hostileRing = ReadRing("YuJinHongQuan"), _monsterRing = ReadRing("YuJinLvQuan");
    private long _lastLoadSkillEffectTime;

    /// <summary>The visible aim effect, its skill and the aim.</summary>
    private (SceneObject Effect, MagicInfoVO Skill, Vector2 Aim) _aimed;

    private SkillJoystickManager()
    {
        MainSkillTouchObj = new SceneObject("MainSkillTouchEffect");
        MainSkillTouchObj.AddComponent<SkillJoystickLoader>();
    }

    public static SkillJoystickManager instance
    {
        get
        {
            if (_instance == null)
            {
                _instance = new SkillJoystickManager();
                _instance.LoadSkillEffect();
            }
            return _instance;
        }
    }

    /// <summary>Parent of all range and aim effects. It follows the leader.</summary>
    public SceneObject MainSkillTouchObj { get; }

    /// <summary>Range in which targets are searched, in cm.</summary>
    public int selectRadius => (int)ConfigSystemParam.GetSystemParamIntByName("JiNengFanWei");

    /// <summary>Rotation of the camera against the map, in degrees.</summary>
    public float CameraOffsetY => Global.MainCamera.OrNull() is { } camera ? Angles.ToEuler(camera.Transform.LocalRotation).Y : 0;

    /// <summary>Loads the effects of all skills on the quick keys, at most once per second.</summary>
    public void LoadSkillEffect()
    {
        var now = Global.GetFangZhiJiaSuTime();
        if (now - _lastLoadSkillEffectTime < LoadInterval || Global.Data.roleData is not { } role)
            return;
        _lastLoadSkillEffectTime = now;
        foreach (var bar in Super.GData.MainQuickKeyItems.Values)
            foreach (var key in bar.Values) Load(key.SkillId);
        if (role.HeroData is { } hero) Load(ConfigFaShenStarInfo.GetComSkillID(hero));
        Load(_hostileRing.Name);
        Load(_monsterRing.Name);
    }

    /// <summary>Shows the range of a skill, or hides all range and aim effects.</summary>
    public void ShowSkillEffect(bool isShow, int skillID)
    {
        if (!isShow)
        {
            HideAllSkillEffect();
            return;
        }
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID)
            is not { TouchType: DirectionTouchType or RangeOnlyTouchType or PositionTouchType } skill)
            return;
        Bind(skill);
        if (_skillEffectRangeDic.GetValueOrDefault(skillID).OrNull() is { } range) Show(range, RangeScale(skill));
    }

    public void HideAllSkillEffect()
    {
        foreach (var effect in _skillEffectRangeDic.Values.Concat(_skillEffectDragDic.Values)) effect.OrNull()?.SetActive(false);
    }

    /// <summary>Shows the aim of a skill.</summary>
    public void SetSkillPointVector(int skillID, Vector2 aim)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill
            || _skillEffectDragDic.GetValueOrDefault(skillID).OrNull() is not { } effect)
            return;
        if (!effect.ActiveSelf) Show(effect, MathF.Max(skill.SkillHandleScale, 0));
        _aimed = (effect, skill, aim);
        UpdateAimEffect();
    }

    /// <summary>Shows whether releasing the button would cast or cancel the skill.</summary>
    public void ShowDifferentEffectColor(bool isNormal, int skillID)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return;
        if (_skillEffectRangeDic.GetValueOrDefault(skillID).OrNull() is { } range) SetEffectChildActive(range, isNormal, RangeScale(skill));
        if (_skillEffectDragDic.GetValueOrDefault(skillID).OrNull() is { } aim) SetEffectChildActive(aim, isNormal, skill.SkillHandleScale);
    }

    /// <summary>Returns the offset from the leader to the aimed place, in m to the east and north.</summary>
    public Vector2 GetCameraOffsetPositionForSkill(Vector2 aim, MagicInfoVO skill)
    {
        var angle = (AimAngle(aim, skill) + CameraOffsetY) * MathF.PI / 180;
        var distance = skill.AttackDistance / 100f * aim.Length();
        return new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * distance;
    }

    /// <summary>Returns the point in cm that the player aims at, a whole number of cells from the leader. Assumes that the camera looks
    /// north.</summary>
    public Point GetSkillAttackPosition(Vector2 aim, MagicInfoVO skill, int leaderX, int leaderY)
    {
        var distance = skill.AttackDistance + 50;
        return new Point(leaderX + (int)(aim.X * distance) / 100 * 100, leaderY + (int)(aim.Y * distance) / 100 * 100);
    }

    /// <summary>Returns the nearest of the eight directions, in degrees.</summary>
    public static float GetEightPointVocY(float y) =>
        (y < 22.5f ? MathF.Floor((y + 22.5f) / 45) : MathF.Max(1, MathF.Ceiling((y - 22.5f) / 45))) * 45;

    /// <summary>Keeps the effects at the leader, and adapts a held aim to the ground.</summary>
    public void SetParentPositonFollowingLeader(Vector3 position)
    {
        MainSkillTouchObj.Transform.Position = position + Vector3.UnitY * HeightAboveGround;
        if (_aimed.Effect.OrNull() is { ActiveSelf: true }) UpdateAimEffect();
    }

    /// <summary>Tells the player that no target is in range, and shows this range.</summary>
    public void SetSelectSpriteEffectActive(bool isRole)
    {
        Super.HintMainText(Global.GetLang(isRole ? "范围内没有可攻击的角色" : "范围内没有怪物"), 10, 3);
        var ((name, size), (other, _)) = isRole ? (_hostileRing, _monsterRing) : (_monsterRing, _hostileRing);
        if (_loaded.GetValueOrDefault(name).OrNull() is not { } ring)
            return;
        ring.Transform.LocalScale = Vector3.One * (size * selectRadius / 100);
        ring.SetActive(false);
        ring.SetActive(true);
        _loaded.GetValueOrDefault(other).OrNull()?.SetActive(false);
    }

    /// <summary>Drops the manager when its root object is destroyed. The next access creates a new one.</summary>
    internal static void OnHostDestroyed(SceneObject root)
    {
        if (_instance?.MainSkillTouchObj == root) _instance = null;
    }

    private static (string, float) ReadRing(string parameter) =>
        ConfigSystemParam.GetSystemParamByName(parameter)?.Split(',') is [var name, var size, ..]
            ? (name, Global.SafeConvertToFloat(size)) : ("", 0);

    private static float RangeScale(MagicInfoVO skill) => MathF.Max(0, skill.AttackDistance * skill.SkillAngleScale / 100);

    /// <summary>Returns the angle of an aim in degrees: 0 is up on the screen, positive is to the right.</summary>
    private static float AimAngle(Vector2 aim, MagicInfoVO skill)
    {
        var angle = MathF.Atan2(aim.X, aim.Y) * 180 / MathF.PI;
        return skill.SearchDirection == 1 ? GetEightPointVocY(angle) : angle;
    }

    /// <summary>Places the aim effect on the ground.</summary>
    private void UpdateAimEffect()
    {
        var ((effect, skill, aim), here) = (_aimed, MainSkillTouchObj.Transform.Position);
        if (skill.TouchType == PositionTouchType)
        {
            var offset = GetCameraOffsetPositionForSkill(aim, skill);
            var place = EngineUtils.GetGroundPosition2(here.X + offset.X, here.Z + offset.Y,
                here.Y - HeightAboveGround) + Vector3.UnitY * HeightAboveGround;
            // Move the flat effect towards the camera. Otherwise a part of it would be below the ground on a slope.
            var camera = Global.MainCamera.OrNull()?.Transform.Position ?? place + Vector3.UnitY;
            effect.Transform.Position = place + Vector3.Normalize(camera - place) * (CameraOffset * MathF.Max(1, skill.SkillHandleScale));
        }
        else if (skill.TouchType == DirectionTouchType)
        {
            // The effect tilts only uphill. Downhill from a jetty it would go through the planks.
            var angle = AimAngle(aim, skill) + CameraOffsetY;
            var reach = MathF.Max(1, skill.SkillHandleScale);
            var (east, north) = MathF.SinCos(angle * MathF.PI / 180);
            var slope = MathF.Max(0, MathF.Max(Slope(reach / 2), Slope(reach)));
            effect.Transform.LocalRotation = Angles.FromEuler(-MathF.Atan(slope) * 180 / MathF.PI, angle, 0);

            float Slope(float distance) =>
                (EngineUtils.GetGroundPosition2(here.X + east * distance, here.Z + north * distance,
                    0).Y + HeightAboveGround - here.Y) / distance;
        }
    }

    private static void Show(SceneObject effect, float size)
    {
        effect.SetActive(true);
        SetEffectChildActive(effect, true, size);
    }

    private static void SetEffectChildActive(SceneObject effect, bool showNormal, float size)
    {
        Set("Normal", showNormal);
        Set("Cancel", !showNormal);

        void Set(string name, bool isShown)
        {
            if (effect.Transform.Find(name) is not { } part)
                return;
            part.Host.SetActive(isShown);
            if (size > 0) part.LocalScale = Vector3.One * size;
        }
    }

    private void Load(int skillID)
    {
        if (skillID <= 0 || ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return;
        Load(skill.SkillAngleRes);
        Load(skill.SkillHandleRes);
    }

    private void Load(string name)
    {
        if (name.Length == 0 || !_requested.Add(name))
            return;
        QdResourceManager.Instance.GameObjectInstantiate(QdResourceManager.GetBundleID("Decoration", name), (_, effect) =>
        {
            if (!effect.Exists())
                return;
            if (!MainSkillTouchObj.Exists())
            {
                ManagedObject.RemoveObject(effect);
                return;
            }
            EngineUtils.AddChild(MainSkillTouchObj, effect, takeOldTransform: false);
            effect.SetActive(false);
            _loaded[name] = effect;
            if (name == _hostileRing.Name || name == _monsterRing.Name)
                effect.AddComponent(new AnimationActive { hideTime = SearchRangeDisplayTime });
        }, CacheType.CacheLongRelease);
    }

    /// <summary>Assigns the loaded effects to a skill. Skills that look alike share them.</summary>
    private void Bind(MagicInfoVO skill)
    {
        if (_loaded.TryGetValue(skill.SkillAngleRes, out var range)) _skillEffectRangeDic[skill.ID] = range;
        if (_loaded.TryGetValue(skill.SkillHandleRes, out var aim)) _skillEffectDragDic[skill.ID] = aim;
    }
}

/// <summary>Keeps the aim effects at the leader, and drops the manager with the scene.</summary>
public sealed class SkillJoystickLoader : Behaviour
{
    protected override void OnLateUpdate()
    {
        if (Global.Data.GameScene?.Leader?.CurrTrans.OrNull() is { } leader)
            SkillJoystickManager.instance.SetParentPositonFollowingLeader(leader.Position);
    }

    protected override void OnDestroyed() => SkillJoystickManager.OnHostDestroyed(Host);
}
