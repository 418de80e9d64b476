using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Shows on the ground how far a skill reaches and where it is aimed, and turns an aim into a place of the map.</summary>
public sealed class SkillJoystickManager
{
    /// <summary>How the skill is aimed: as a direction, not at all, or at a place.</summary>
    private const int Direction = 1, RangeOnly = 2, Place = 3;

    private const int LoadSpan = 1000;
    private const float AboveGround = 0.18f, RingTime = 1.4f;

    /// <summary>How much nearer to the eye the aimed place is drawn, for each metre around it.</summary>
    private const float Nearer = 0.3f;

    private static SkillJoystickManager? _instance;

    private readonly Dictionary<int, SceneObject> _skillEffectRangeDic = [], _skillEffectDragDic = [];
    private readonly Dictionary<string, SceneObject> _loaded = [];
    private readonly HashSet<string> _asked = [];
    private readonly (string Name, float Size) _hostileRing = ReadRing("YuJinHongQuan"), _monsterRing = ReadRing("YuJinLvQuan");
    private long _lastLoadSkillEffectTime;

    /// <summary>What shows the aim, and where that is.</summary>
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

    /// <summary>Stands where the leader stands and holds all that is shown.</summary>
    public SceneObject MainSkillTouchObj { get; }

    /// <summary>How far a target is looked for, in centimetres.</summary>
    public int selectRadius => (int)ConfigSystemParam.GetSystemParamIntByName("JiNengFanWei");

    /// <summary>How far the view is turned against the map.</summary>
    public float CameraOffsetY => Global.MainCamera.OrNull() is { } camera ? Angles.ToEuler(camera.Transform.LocalRotation).Y : 0;

    /// <summary>Fetches what the skills on the quick keys need, once a second at most.</summary>
    public void LoadSkillEffect()
    {
        var now = Global.GetFangZhiJiaSuTime();
        if (now - _lastLoadSkillEffectTime < LoadSpan || Global.Data.roleData is not { } role)
            return;
        _lastLoadSkillEffectTime = now;
        foreach (var bar in Super.GData.MainQuickKeyItems.Values)
            foreach (var key in bar.Values) Load(key.SkillId);
        if (role.HeroData is { } hero) Load(ConfigFaShenStarInfo.GetComSkillID(hero));
        Load(_hostileRing.Name);
        Load(_monsterRing.Name);
    }

    /// <summary>Shows how far a skill reaches, or hides everything.</summary>
    public void ShowSkillEffect(bool isShow, int skillID)
    {
        if (!isShow)
        {
            HideAllSkillEffect();
            return;
        }
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { TouchType: Direction or RangeOnly or Place } skill)
            return;
        Bind(skill);
        if (_skillEffectRangeDic.GetValueOrDefault(skillID).OrNull() is { } range) Show(range, RangeSize(skill));
    }

    public void HideAllSkillEffect()
    {
        foreach (var effect in _skillEffectRangeDic.Values.Concat(_skillEffectDragDic.Values)) effect.OrNull()?.SetActive(false);
    }

    /// <summary>Moves or turns what shows the aim.</summary>
    public void SetSkillPointVector(int skillID, Vector2 aim)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill || _skillEffectDragDic.GetValueOrDefault(skillID).OrNull() is not { } effect)
            return;
        if (!effect.ActiveSelf) Show(effect, MathF.Max(skill.SkillHandleScale, 0));
        _aimed = (effect, skill, aim);
        Lay();
    }

    /// <summary>Shows whether the skill would be cast or cancelled.</summary>
    public void ShowDifferentEffectColor(bool isNormal, int skillID)
    {
        if (ConfigMagicInfos.GetMaigcInfoVOByCode(skillID) is not { } skill)
            return;
        if (_skillEffectRangeDic.GetValueOrDefault(skillID).OrNull() is { } range) SetEffectChildActive(range, isNormal, RangeSize(skill));
        if (_skillEffectDragDic.GetValueOrDefault(skillID).OrNull() is { } aim) SetEffectChildActive(aim, isNormal, skill.SkillHandleScale);
    }

    /// <summary>The way from the leader to the aimed place, in metres east and north.</summary>
    public Vector2 GetCameraOffsetPositionForSkill(Vector2 aim, MagicInfoVO skill)
    {
        var angle = (AngleOf(aim, skill) + CameraOffsetY) * MathF.PI / 180;
        var far = skill.AttackDistance / 100f * aim.Length();
        return new Vector2(MathF.Sin(angle), MathF.Cos(angle)) * far;
    }

    /// <summary>The aimed cell of the map as if north were up on the screen, in centimetres from the leader's place.</summary>
    public Point GetSkillAttackPosition(Vector2 aim, MagicInfoVO skill, int leaderX, int leaderY)
    {
        var far = skill.AttackDistance + 50;
        return new Point(leaderX + (int)(aim.X * far) / 100 * 100, leaderY + (int)(aim.Y * far) / 100 * 100);
    }

    /// <summary>The nearest of eight directions.</summary>
    public static float GetEightPointVocY(float y) => (y < 22.5f ? MathF.Floor((y + 22.5f) / 45) : MathF.Max(1, MathF.Ceiling((y - 22.5f) / 45))) * 45;

    /// <summary>An aim that is held still goes with him, over other ground.</summary>
    public void SetParentPositonFollowingLeader(Vector3 position)
    {
        MainSkillTouchObj.Transform.Position = position + Vector3.UnitY * AboveGround;
        if (_aimed.Effect.OrNull() is { ActiveSelf: true }) Lay();
    }

    /// <summary>Says that nobody is in reach, and shows how far that is.</summary>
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

    /// <summary>The next one begins anew: this one's effects have gone with their scene.</summary>
    internal static void End(SceneObject root)
    {
        if (_instance?.MainSkillTouchObj == root) _instance = null;
    }

    private static (string, float) ReadRing(string parameter) =>
        ConfigSystemParam.GetSystemParamByName(parameter)?.Split(',') is [var name, var size, ..] ? (name, Global.SafeConvertToFloat(size)) : ("", 0);

    private static float RangeSize(MagicInfoVO skill) => MathF.Max(0, skill.AttackDistance * skill.SkillAngleScale / 100);

    /// <summary>Degrees from up on the screen, to the right above 0.</summary>
    private static float AngleOf(Vector2 aim, MagicInfoVO skill)
    {
        var angle = MathF.Atan2(aim.X, aim.Y) * 180 / MathF.PI;
        return skill.SearchDirection == 1 ? GetEightPointVocY(angle) : angle;
    }

    /// <summary>Lays what shows the aim on the ground, which is higher or lower there.</summary>
    private void Lay()
    {
        var ((effect, skill, aim), here) = (_aimed, MainSkillTouchObj.Transform.Position);
        if (skill.TouchType == Place)
        {
            var offset = GetCameraOffsetPositionForSkill(aim, skill);
            var place = EngineUtils.GetGroundPosition2(here.X + offset.X, here.Z + offset.Y, here.Y - AboveGround) + Vector3.UnitY * AboveGround;
            // It lies flat, so on a slope a part of it would be below the grass.
            var eye = Global.MainCamera.OrNull()?.Transform.Position ?? place + Vector3.UnitY;
            effect.Transform.Position = place + Vector3.Normalize(eye - place) * (Nearer * MathF.Max(1, skill.SkillHandleScale));
        }
        else if (skill.TouchType == Direction)
        {
            // The row of lights goes uphill. Down from a jetty it would go through the planks, and stays level.
            var angle = AngleOf(aim, skill) + CameraOffsetY;
            var reach = MathF.Max(1, skill.SkillHandleScale);
            var (east, north) = MathF.SinCos(angle * MathF.PI / 180);
            var slope = MathF.Max(0, MathF.Max(Slope(reach / 2), Slope(reach)));
            effect.Transform.LocalRotation = Angles.FromEuler(-MathF.Atan(slope) * 180 / MathF.PI, angle, 0);

            float Slope(float far) => (EngineUtils.GetGroundPosition2(here.X + east * far, here.Z + north * far, 0).Y + AboveGround - here.Y) / far;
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
        if (name.Length == 0 || !_asked.Add(name))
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
            if (name == _hostileRing.Name || name == _monsterRing.Name) effect.AddComponent(new AnimationActive { hideTime = RingTime });
        }, CacheType.CacheLongRelease);
    }

    /// <summary>Skills that look alike share their effects.</summary>
    private void Bind(MagicInfoVO skill)
    {
        if (_loaded.TryGetValue(skill.SkillAngleRes, out var range)) _skillEffectRangeDic[skill.ID] = range;
        if (_loaded.TryGetValue(skill.SkillHandleRes, out var aim)) _skillEffectDragDic[skill.ID] = aim;
    }
}

/// <summary>Keeps the aim at the leader's feet, and ends it with the scene.</summary>
public sealed class SkillJoystickLoader : Behaviour
{
    protected override void OnLateUpdate()
    {
        if (Global.Data.GameScene?.Leader?.CurrTrans.OrNull() is { } leader) SkillJoystickManager.instance.SetParentPositonFollowingLeader(leader.Position);
    }

    protected override void OnDestroyed() => SkillJoystickManager.End(Host);
}
