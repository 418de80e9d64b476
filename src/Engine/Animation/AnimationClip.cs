using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>Movement of a model's bones, sampled at a fixed rate. Tracks find their bones by name, so a clip works for every skeleton with
/// these bones.</summary>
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

    /// <summary>In seconds.</summary>
    public float Length { get; }

    public bool Loop { get; }

    public Track[] Tracks { get; }

    /// <summary>Numbers of objects that a <see cref="ClipPlayer"/> animates, in addition to bones or without any.</summary>
    public ValueTrack[] Values { get; }

    /// <summary>Returns a copy with another name and loop setting. It shares the tracks, but has no events.</summary>
    public AnimationClip With(bool loop, string name) => new(name, Length, loop, Tracks, Values);

    /// <summary>Calls a method, by its name, on the object that plays the clip whenever the clip passes `time`. A time equal to the length
    /// means the end. Adding an event twice has no effect.</summary>
    public void AddEvent(float time, string method)
    {
        if (!_events.Contains((time, method)))
            _events.Add((time, method));
    }

    /// <summary>Raises the events between two playback times. For a looping clip these may exceed its length.</summary>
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

    /// <summary>Writes the pose at `time` into the array, or blends it in if the weight is below 1.</summary>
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

    /// <summary>Normalised linear interpolation along the shorter way. Neighbouring samples are so close that it looks like a
    /// slerp.</summary>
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

    /// <summary>Movement of one bone. An array with one value means that it does not change; null keeps the rest pose.</summary>
    public sealed record Track(string Bone, Quaternion[]? Rotations, Vector3[]? Positions, float[]? Scales);
}
