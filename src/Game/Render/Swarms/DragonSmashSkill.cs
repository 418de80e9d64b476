using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Lets go a ring of dragons, which wander about, grow pale together and are gone.</summary>
public sealed class DragonSmashSkill : Behaviour
{
    private const float Step = 0.1f;
    private const string Tint = "_MainColor";

    /// <summary>Its own renderer is the head, that of its first child the tail.</summary>
    public SceneObject? dragonPrefab;

    public int dragonCount = 6;

    /// <summary>Raised by whoever wants them to come; while some are there it is passed over.</summary>
    public bool play;

    /// <summary>The area of each.</summary>
    public float skillRange = 10;

    /// <summary>Seconds that they live, and how many of them it takes to fade.</summary>
    public float lifeTime = 5, fadeoutLength = 1;

    private readonly List<SceneObject> _dragons = [];
    private EffectManager? _effect;
    private bool _isPlaying;

    protected override void OnStarted() => _effect = GetComponent<EffectManager>();

    protected override void OnUpdate()
    {
        if (!play)
            return;
        play = false;
        if (!_isPlaying && dragonPrefab.Exists())
            StartTask(Live(dragonPrefab));
    }

    protected override void OnDisabled()
    {
        StopAllTasks();
        End();
    }

    private static Material? Copy(SceneObject? part) => part?.GetComponent<MeshRenderer>()?.SharedMaterial is { } material ? new Material(material) : null;

    private IEnumerator Live(SceneObject template)
    {
        _isPlaying = true;
        var (head, tail) = (Copy(template), Copy(template.Transform.ChildCount > 0 ? template.Transform.GetChild(0).Host : null));
        for (var i = 0; i < dragonCount; i++)
            _dragons.Add(Release(template, 360f / dragonCount * i, head, tail));
        var (start, full) = (GameTime.Time, (Head: Alpha(head), Tail: Alpha(tail)));
        while (GameTime.Time - start <= lifeTime)
        {
            var left = lifeTime - (float)(GameTime.Time - start);
            if (left < fadeoutLength)
            {
                Fade(head, full.Head * left / fadeoutLength);
                Fade(tail, full.Tail * left / fadeoutLength);
            }
            yield return new WaitForSeconds(Step);
        }
        End();
    }

    private SceneObject Release(SceneObject template, float turn, Material? head, Material? tail)
    {
        var dragon = SceneObject.Instantiate(template);
        dragon.Transform.Position = Transform.Position;
        dragon.Transform.Rotation = Angles.FromEuler(0, Transform.EulerAngles.Y + turn, 0);
        dragon.SetActive(true);
        if (_effect != null)
            dragon.AddComponent(new EffectManager { OwnerName = _effect.OwnerName, TriggerType = _effect.TriggerType });
        foreach (var part in dragon.GetComponentsInChildren<MeshRenderer>())
            part.SharedMaterial = part.Host == dragon ? head : tail;
        if (dragon.GetComponent<FlyDragon>() is { } flight)
            flight.range = skillRange;
        return dragon;
    }

    private void End()
    {
        _isPlaying = false;
        foreach (var dragon in _dragons)
            Destroy(dragon);
        _dragons.Clear();
    }

    private static float Alpha(Material? material) => material?.GetColor(Tint).A ?? 1;

    private static void Fade(Material? material, float alpha) => material?.SetColor(Tint, material.GetColor(Tint).WithAlpha(alpha));
}
