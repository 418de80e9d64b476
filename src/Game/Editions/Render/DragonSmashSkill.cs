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

    /// <summary>Some are there, since when, and which.</summary>
    [NotSerialized] public bool isPlaySkill;
    [NotSerialized] public float startTimeStamp;
    [NotSerialized] public readonly List<SceneObject> dragonInstances = [];

    /// <summary>What all heads share, and all tails.</summary>
    [NotSerialized] public Material? dragonHeadMaterial, dragonTailMaterial;

    /// <summary>Whose they are.</summary>
    [NotSerialized] public EffectManager? EffectMgr;

    protected override void OnStarted() => EffectMgr = GetComponent<EffectManager>();

    protected override void OnUpdate()
    {
        if (!play)
            return;
        play = false;
        if (!isPlaySkill && dragonPrefab.Exists())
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
        isPlaySkill = true;
        (dragonHeadMaterial, dragonTailMaterial) = (Copy(template), Copy(template.Transform.ChildCount > 0 ? template.Transform.GetChild(0).Host : null));
        for (var i = 0; i < dragonCount; i++)
            dragonInstances.Add(Release(template, 360f / dragonCount * i));
        startTimeStamp = (float)GameTime.Time;
        var head = Alpha(dragonHeadMaterial);
        var tail = Alpha(dragonTailMaterial);
        while (GameTime.Time - startTimeStamp <= lifeTime)
        {
            var left = lifeTime - (float)(GameTime.Time - startTimeStamp);
            if (left < fadeoutLength)
            {
                Fade(dragonHeadMaterial, head * left / fadeoutLength);
                Fade(dragonTailMaterial, tail * left / fadeoutLength);
            }
            yield return new WaitForSeconds(Step);
        }
        End();
    }

    private SceneObject Release(SceneObject template, float turn)
    {
        var dragon = SceneObject.Instantiate(template);
        dragon.Transform.Position = Transform.Position;
        dragon.Transform.Rotation = Angles.FromEuler(0, Transform.EulerAngles.Y + turn, 0);
        dragon.SetActive(true);
        if (EffectMgr != null)
            dragon.AddComponent(new EffectManager { OwnerName = EffectMgr.OwnerName, TriggerType = EffectMgr.TriggerType });
        foreach (var part in dragon.GetComponentsInChildren<MeshRenderer>())
            part.SharedMaterial = part.Host == dragon ? dragonHeadMaterial : dragonTailMaterial;
        if (dragon.GetComponent<FlyDragon>() is { } flight)
            flight.range = skillRange;
        return dragon;
    }

    private void End()
    {
        isPlaySkill = false;
        foreach (var dragon in dragonInstances)
            Destroy(dragon);
        dragonInstances.Clear();
        Destroy(dragonHeadMaterial);
        Destroy(dragonTailMaterial);
    }

    private static float Alpha(Material? material) => material?.GetColor(Tint).A ?? 1;

    private static void Fade(Material? material, float alpha) => material?.SetColor(Tint, material.GetColor(Tint).WithAlpha(alpha));
}
