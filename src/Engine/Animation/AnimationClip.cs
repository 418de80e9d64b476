using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>How the parts of a model move over a time, sampled at a fixed rate. Parts are addressed by name,
/// so one clip serves every body that has the same bones.</summary>
public sealed class AnimationClip : EngineObject
{
    public const int SampleRate = 30;

    private readonly Dictionary<SkeletonRig, int[]> _boneIndices = [];
    private readonly List<(float Time, string Method)> _events = [];

    public AnimationClip(string name, float length, bool loop, Track[] tracks, ValueTrack[]? values = null)
    {
        Name = name;
        Length = length;
        Loop = loop;
        Tracks = tracks;
        Values = values ?? [];
    }

    /// <summary>Seconds.</summary>
    public float Length { get; }

    public bool Loop { get; }

    public Track[] Tracks { get; }

    /// <summary>Numbers of objects that a <see cref="ClipPlayer"/> changes along with the bones, or in place of them.</summary>
    public ValueTrack[] Values { get; }

    /// <summary>The same movement under another name or with another way to end.</summary>
    public AnimationClip With(bool loop, string name) => new(name, Length, loop, Tracks, Values);

    /// <summary>From now on whoever plays the clip is told when it comes to that time: the method is called by its name on the
    /// player's object. The clip's length means its end. Adding the same again changes nothing.</summary>
    public void AddEvent(float time, string method)
    {
        if (!_events.Contains((time, method)))
            _events.Add((time, method));
    }

    /// <summary>Tells of what lies between two times of playing, which go on above the length when the clip goes round.</summary>
    internal void RaiseEvents(SceneObject player, double from, double to, bool loops)
    {
        for (var i = 0; i < _events.Count; i++)
        {
            var (time, method) = _events[i];
            var round = loops && Length > 0 ? Math.Max(0, Math.Ceiling((from - time) / Length)) * Length : 0;
            if (time + round >= from && time + round < to)
                player.SendMessage(method);
        }
    }

    /// <summary>Writes the pose at a time over the one in the arrays: all of it, or mixed in by a weight.</summary>
    public void Sample(double time, SkeletonRig rig, Span<BonePose> pose, float weight = 1)
    {
        var places = BoneIndicesIn(rig);
        var at = Math.Clamp(time, 0, Length) * SampleRate;
        var frame = (int)at;
        var part = (float)(at - frame);
        for (var i = 0; i < Tracks.Length; i++)
        {
            if (places[i] < 0)
                continue;
            ref var bone = ref pose[places[i]];
            var track = Tracks[i];
            if (track.Rotations is { } rotations)
            {
                var rotation = rotations.Length == 1 ? rotations[0] : Nlerp(rotations[Math.Min(frame, rotations.Length - 1)],
                    rotations[Math.Min(frame + 1, rotations.Length - 1)], part);
                bone.Rotation = weight >= 1 ? rotation : Nlerp(bone.Rotation, rotation, weight);
            }
            if (track.Positions is { } positions)
            {
                var position = positions.Length == 1 ? positions[0] : Vector3.Lerp(
                    positions[Math.Min(frame, positions.Length - 1)], positions[Math.Min(frame + 1, positions.Length - 1)], part);
                bone.Position = weight >= 1 ? position : Vector3.Lerp(bone.Position, position, weight);
            }
            if (track.Scales is { } scales)
            {
                var scale = scales.Length == 1 ? scales[0] : float.Lerp(
                    scales[Math.Min(frame, scales.Length - 1)], scales[Math.Min(frame + 1, scales.Length - 1)], part);
                bone.Scale = weight >= 1 ? scale : float.Lerp(bone.Scale, scale, weight);
            }
        }
    }

    /// <summary>A straight mix on the shorter way: neighbouring samples are close, so it is as good as the arc.</summary>
    internal static Quaternion Nlerp(Quaternion a, Quaternion b, float t)
    {
        var from = a.AsVector4();
        var to = b.AsVector4();
        if (Vector4.Dot(from, to) < 0)
            to = -to;
        var mixed = from + (to - from) * t;
        return (mixed / mixed.Length()).AsQuaternion();
    }

    private int[] BoneIndicesIn(SkeletonRig rig)
    {
        if (_boneIndices.TryGetValue(rig, out var places))
            return places;
        places = new int[Tracks.Length];
        for (var i = 0; i < places.Length; i++)
            places[i] = rig.IndexOf(Tracks[i].Bone);
        return _boneIndices[rig] = places;
    }

    /// <summary>One part's movement. A list of one value stands still; a missing list leaves the rest pose.</summary>
    public sealed record Track(string Bone, Quaternion[]? Rotations, Vector3[]? Positions, float[]? Scales);
}
