using System.Collections;

namespace Dawnmere.Game;

/// <summary>Releases a ring of dragons that fly around, fade together and disappear.</summary>
public sealed class DragonSmashSkill : Behaviour
{
    private const float FadeInterval = 0.1f;
    private const string Tint = "_MainColor";

    /// <summary>Template of a dragon. Its own renderer is the head, its first child's is the tail.</summary>
    public SceneObject? dragonPrefab;

    public int dragonCount = 6;

    /// <summary>Set to true to release the dragons. Ignored while some are active.</summary>
    public bool play;

    /// <summary>The <see cref="FlyDragon.range"/> of each dragon.</summary>
    public float skillRange = 10;

    /// <summary>In seconds; lifetime of the dragons, and how long they fade at its end.</summary>
    public float lifeTime = 5, fadeoutLength = 1;

    /// <summary>Whether dragons are active, since when, and the dragons.</summary>
    [NotSerialized] public bool isPlaySkill;
    [NotSerialized] public float startTimeStamp;
    [NotSerialized] public readonly List<SceneObject> dragonInstances = [];

    /// <summary>Materials shared by all heads and by all tails.</summary>
    [NotSerialized] public Material? dragonHeadMaterial, dragonTailMaterial;

    /// <summary>The owner of the effect.</summary>
    [NotSerialized] public EffectManager? EffectMgr;

    protected override void OnStarted() => EffectMgr = GetComponent<EffectManager>();

    protected override void OnUpdate()
    {
        if (!play)
            return;
        play = false;
        if (!isPlaySkill && dragonPrefab.Exists())
            StartTask(PlaySkill(dragonPrefab));
    }

    protected override void OnDisabled()
    {
        StopAllTasks();
        End();
    }

    private static Material? Copy(SceneObject? part) =>
        part?.GetComponent<MeshRenderer>()?.SharedMaterial is { } material ? new Material(material) : null;

    private IEnumerator PlaySkill(SceneObject template)
    {
        isPlaySkill = true;
        (dragonHeadMaterial, dragonTailMaterial) = (Copy(template),
            Copy(template.Transform.ChildCount > 0 ? template.Transform.GetChild(0).Host : null));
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
            yield return new WaitForSeconds(FadeInterval);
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
