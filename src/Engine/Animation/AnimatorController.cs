namespace Dawnmere.Engine;

/// <summary>The clips of an animator. Each clip is a state and a flag of the same name. The first one plays at the start.</summary>
public sealed class AnimatorController : EngineObject
{
    private readonly Dictionary<string, int> _byName = [];

    public AnimatorController(string name, IReadOnlyList<AnimationClip> clips)
    {
        Name = name;
        Clips = clips;
        for (var i = 0; i < clips.Count; i++)
            _byName.TryAdd(clips[i].Name, i);
    }

    public IReadOnlyList<AnimationClip> Clips { get; }

    public int IndexOf(string clip) => _byName.GetValueOrDefault(clip, -1);

    public AnimationClip? Find(string clip) => IndexOf(clip) is >= 0 and var index ? Clips[index] : null;
}
