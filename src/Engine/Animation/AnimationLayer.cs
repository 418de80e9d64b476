using System.Numerics;

namespace Dawnmere.Engine;

/// <summary>A part of a body that does something by itself while the rest does what its animator plays: arms strike while the legs run on.
/// It looks where its clip looks, however the bones below it are turned.</summary>
/// <param name="top">The bone that carries it.</param>
internal sealed class AnimationLayer(string top)
{
    /// <summary>Seconds in which it comes from one movement into the next.</summary>
    private const float Fade = 0.15f;

    /// <summary>How quickly it turns to another side: who turns back in the middle of a blow brings his chest round, and does not throw it.</summary>
    private const float Pace = 12;

    /// <summary>Where a clip is worked out: one body after the other.</summary>
    private static BonePose[] _played = [];

    private AnimationClip? _clip, _next;
    private bool _begins;
    private double _time;
    private float _faded = Fade;

    /// <summary>How it stood when it began what it does, and how far the hips were turned then.</summary>
    private BonePose[] _before = [];

    private float _hips, _hipsBefore, _turn;

    /// <summary>How far it is to look aside, in radians.</summary>
    public float Turn { get; set; }

    /// <summary>What it does from the next frame on; with null it goes along with the rest again.</summary>
    public void Play(AnimationClip? clip, double time = 0) => (_next, _time, _begins) = (clip, clip == null ? _time : time, clip != null || _clip != null);

    /// <summary>Once a frame, while the skeleton still stands as it was seen last.</summary>
    public void Step(float seconds, ReadOnlySpan<BonePose> seen)
    {
        if (_begins)
        {
            if (_before.Length != seen.Length) _before = new BonePose[seen.Length];
            seen.CopyTo(_before);
            _clip = _next;
            _hipsBefore = _hips;
            _faded = 0;
            _begins = false;
        }
        _time += seconds;
        _turn = Turn + (_faded < Fade ? 0 : (_turn - Turn) * MathF.Exp(-Pace * seconds));
        _faded += seconds;
    }

    /// <summary>Writes itself over the pose of the whole body.</summary>
    public void Pose(SkeletonRig rig, Span<BonePose> pose)
    {
        if (_clip == null && _faded >= Fade || rig.IndexOf(top) is not (> 0 and var first))
            return;
        var share = Math.Min(1, _faded / Fade);
        var goal = 0f;
        var look = Quaternion.Identity;
        if (_clip != null)
        {
            if (_played.Length < pose.Length) _played = new BonePose[pose.Length];
            rig.Rest.CopyTo(_played, 0);
            _clip.Sample(_time, rig, _played);
            look = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _turn) * Facing(rig, _played, first);
            var ahead = Vector3.Transform(Vector3.UnitZ, look);
            var aside = MathF.Atan2(ahead.X, ahead.Z);
            // A waist gives way by a radian and no more. Who turns farther takes his hips along, and who whirls round his legs.
            goal = aside - MathF.Sin(aside);
        }
        _hips = _hipsBefore + MathF.IEEERemainder(goal - _hipsBefore, MathF.Tau) * share;
        ref var hips = ref pose[rig.Parents[first]];
        hips.Rotation = Quaternion.CreateFromAxisAngle(Vector3.UnitY, _hips) * hips.Rotation;
        if (_clip != null) _played[first].Rotation = Quaternion.Conjugate(Facing(rig, pose, first)) * look * _played[first].Rotation;
        for (var i = first; i < pose.Length; i++)
            if (rig.Hangs(i, first)) pose[i] = BonePose.Mix(_before[i], _clip != null ? _played[i] : pose[i], share);
    }

    /// <summary>How all that a bone hangs on is turned.</summary>
    private static Quaternion Facing(SkeletonRig rig, ReadOnlySpan<BonePose> pose, int bone)
    {
        var turn = Quaternion.Identity;
        while ((bone = rig.Parents[bone]) >= 0) turn = pose[bone].Rotation * turn;
        return turn;
    }
}
