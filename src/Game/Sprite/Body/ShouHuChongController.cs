namespace Dawnmere.Game;

public enum GPetActions
{
    Stand = 0,
    Walk = 1,
    Idle = 2,
    MaxAction = 3,
}

/// <summary>A guardian pet. It follows its owner, and plays an idle animation when it has stood for a while.</summary>
public sealed class ShouHuChongController : Behaviour
{
    private const float BlendTime = 0.5f; // in seconds
    private const int StandsBeforeIdle = 5; // repetitions of the standing clip before an idle animation

    private Animator? _animationInstance;

    public SceneObject? GameObjectInstance { get; private set; }

    /// <summary>1 for a pet that stays where it is.</summary>
    [NotSerialized] public int UseType;

    /// <summary>How long the pet has been standing or playing its idle animation, in seconds.</summary>
    public float RemainTime { get; private set; }

    public Transform? Target
    {
        get;
        set
        {
            if (value == field)
                return;
            field = value;
            if (!GameObjectInstance.Exists() || !value.Exists() || UseType == 1)
                return;
            var own = GameObjectInstance.Transform;
            GameObjectInstance.GetOrAddComponent<PetFollow>().target = value;
            own.LocalPosition = value.LocalPosition;
            own.LocalRotation = value.LocalRotation;
        }
    }

    public GPetActions Action
    {
        get;
        set
        {
            RemainTime = 0;
            if (value == field)
                return;
            field = value;
            if (_animationInstance.Exists() && ClipNameOf(value) is { } clip) _animationInstance.CrossFade(clip, BlendTime);
        }
    }

    /// <summary>Adds a controller to a pet, in place of one that it may still have from the pool.</summary>
    public static ShouHuChongController AddTo(SceneObject pet)
    {
        Remove(pet);
        return pet.AddComponent<ShouHuChongController>();
    }

    /// <summary>Ends the pet's following.</summary>
    public static void Remove(SceneObject? pet)
    {
        Destroy(pet.OrNull()?.GetComponent<PetFollow>());
        Destroy(pet.OrNull()?.GetComponent<ShouHuChongController>());
    }

    public void InitController(SceneObject? pet, Transform? target)
    {
        GameObjectInstance = pet;
        if (!pet.Exists())
            return;
        _animationInstance = pet.GetComponentInChildren<Animator>();
        _animationInstance?.CrossFade("Stand", 0);
        Target = target;
    }

    /// <summary>Lets the pet walk while it is moving.</summary>
    public void HandlePetItemEvent(object sender, PetEventArgs args)
    {
        if (args.StepType == 1 && Action != GPetActions.Walk) Action = GPetActions.Walk;
        else if (args.StepType == 2 && Action == GPetActions.Walk) Action = GPetActions.Stand;
    }

    protected override void OnUpdate()
    {
        if (Action is not (GPetActions.Stand or GPetActions.Idle) || LengthOf(Action) is not (> 0 and var length))
            return;
        RemainTime += GameTime.Delta;
        if (Action == GPetActions.Idle && RemainTime >= length) Action = GPetActions.Stand;
        else if (Action == GPetActions.Stand && RemainTime >= length * StandsBeforeIdle) Action = GPetActions.Idle;
    }

    private float LengthOf(GPetActions action) => _animationInstance.OrNull()?.Controller?.Find(ClipNameOf(action)!)?.Length ?? 0;

    private static string? ClipNameOf(GPetActions action) => action switch
    {
        GPetActions.Stand => "Stand",
        GPetActions.Walk => "Walk",
        GPetActions.Idle => "Relax",
        _ => null,
    };
}
