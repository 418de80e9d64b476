using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>A light that runs around a ring of prizes, faster than the eye at first, and stops where it was decided before.</summary>
public class GoLuckDraw : Behaviour
{
    private const float MinDuration = 3;
    private const float FirstStepTime = 0.01f;
    private const float EndDelay = 0.1f;

    private static GoLuckDraw? _instance;

    /// <summary>In the order of the ring.</summary>
    public List<Transform> boxList = [];

    public List<Transform> ChooseBoxList = [];

    /// <summary>The light, and a pointer that turns to where it is.</summary>
    public Transform? SelectEffect, LookAtEffect;

    /// <summary>Told when the light stands.</summary>
    public DPSelectedItemEventHandler? DPSelectedItem;

    /// <summary>Seconds of the last round and a bit, in which it slows down.</summary>
    public float EndDarwTick = 2;

    /// <summary>Seconds of the whole run, and its rounds; the last two are slow.</summary>
    [NotSerialized] public float Allticks;
    [NotSerialized] public int Number;

    private int _StartIndex;
    private int _StopIndex;
    private float _RepeatOffset;
    private FrameCoroutine? _draw;

    public static GoLuckDraw Instance => _instance.OrNull() ?? (_instance = new SceneObject(nameof(GoLuckDraw)).AddComponent<GoLuckDraw>());

    /// <summary>The run ends one box before the stop index, on purpose of those who count from 1. It goes on while the wheel is hidden.</summary>
    public void StartLuckDraw(int startIndex, int stopIndex, float allticks, int number)
    {
        if (boxList.Count < 1 || MainGame._current.OrNull() is not { } game || !SelectEffect.Exists())
            return;
        _draw?.Stop();
        PlaceLight(startIndex);
        SelectEffect.Host.SetActive(true);
        _StartIndex = startIndex;
        _StopIndex = stopIndex + boxList.Count;
        Allticks = Math.Max(allticks, MinDuration);
        Number = number;
        _draw = game.StartTask(GoMoveByNumberofRounds(number));
    }

    /// <summary>The run that was prepared last, step by step.</summary>
    /// <param name="Num">Means nothing: the rounds are known.</param>
    public IEnumerator GoMoveByNumberofRounds(int Num)
    {
        var fastSteps = boxList.Count * (Number - 2);
        var mean = (Allticks - EndDarwTick) / fastSteps;
        for (var i = _StartIndex; i < fastSteps; i++)
        {
            var time = Interpolate(FirstStepTime, 2 * mean - FirstStepTime, (float)i / fastSteps);
            if (i == fastSteps - 1) _RepeatOffset = time;
            if (!MoveLight(i, time, Curve.EaseInOut))
                yield break;
            yield return new WaitForSeconds(time);
        }
        mean = EndDarwTick / _StopIndex;
        for (var i = 0; i < _StopIndex; i++)
        {
            var time = Interpolate(_RepeatOffset, 2 * mean - _RepeatOffset, (float)i / _StopIndex);
            if (!MoveLight(i, time, Curve.Linear))
                yield break;
            yield return new WaitForSeconds(time);
        }
        yield return new WaitForSeconds(EndDelay);
        SelectEffect.OrNull()?.Host.SetActive(false);
        if (this.Exists()) DPSelectedItem?.Invoke(this, null!);
    }

    private static float Interpolate(float from, float to, float part) => from + (to - from) * part;

    /// <summary>False when the wheel is gone.</summary>
    private bool MoveLight(int index, float time, Curve ease)
    {
        if (!this.Exists() || !SelectEffect.Exists())
            return false;
        if (LookAtEffect.OrNull() is { } pointer)
        {
            var from = pointer.LocalEulerAngles.Z;
            var to = 360 - index % boxList.Count * (360 / boxList.Count);
            var way = MathF.IEEERemainder(to - from, 360);
            TweenRotation.Begin(pointer.Host, time, new Vector3(0, 0, from + way)).animationCurve = ease;
        }
        PlaceLight(index);
        return true;
    }

    private void PlaceLight(int index) => SelectEffect!.LocalPosition = boxList[index % boxList.Count].LocalPosition;
}
