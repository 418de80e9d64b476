namespace Dawnmere.Game;

/// <summary>A control that contains other controls as child objects. Some properties have no effect and only store their value.</summary>
public partial class SpriteSL : Behaviour, IDisplayList
{
    public bool NoUpdateLayout = true;

    public SceneObject MyGameObject => Host;

    public Transform MyTransform => Transform;

    /// <summary>NaN until it is set.</summary>
    public virtual double Width { get; set { field = value; UpdateLayout(); } } = double.NaN;

    public virtual double Height { get; set { field = value; UpdateLayout(); } } = double.NaN;

    /// <summary>The width that was set, else the width of the child widgets.</summary>
    public virtual double ActualWidth => double.IsNaN(Width) ? UITools.WidgetBounds(Transform, Transform).Size.X : Width;

    public virtual double ActualHeight => double.IsNaN(Height) ? UITools.WidgetBounds(Transform, Transform).Size.Y : Height;

    public virtual bool Visibility
    {
        get => Host.ActiveSelf;
        set => EngineUtils.SetActive(Host, value);
    }

    public virtual object? Tag { get; set; }

    public virtual bool IsHitTestVisible { get; set; } = true;

    /// <summary>Setting the parent uses the old world position and rotation as the new local ones. The control is therefore displaced,
    /// unless the parent is at the origin.</summary>
    public virtual SceneObject? Parent
    {
        get => Transform.Parent?.Host;
        set
        {
            var position = Transform.Position;
            var rotation = Transform.Rotation;
            var scale = Transform.LocalScale;
            Transform.SetParent(value?.Transform);
            Transform.SetLocal(position, rotation, scale);
        }
    }

    public virtual double X
    {
        get => Transform.LocalPosition.X;
        set => Transform.LocalPosition = Transform.LocalPosition with { X = (float)value };
    }

    public virtual double Y
    {
        get => Transform.LocalPosition.Y;
        set => Transform.LocalPosition = Transform.LocalPosition with { Y = (float)value };
    }

    /// <summary>Setting z negates it, so that reading it returns the negative value.</summary>
    public virtual double Z
    {
        get => Transform.LocalPosition.Z;
        set => Transform.LocalPosition = Transform.LocalPosition with { Z = -(float)value };
    }

    public int numChildren { get; set; }
    public int Cursor { get; set; }
    public double width { get; set; }
    public double height { get; set; }
    public uint BackgroundColor { get; set; }
    public double BackgroundAlpha { get; set; }
    public bool mouseChildren { get; set; }
    public bool mouseEnabled { get; set; }
    public bool cacheAsBitmap { get; set; }

    string? IDisplayList.Name { get => Name; set => Name = value ?? ""; }

    /// <summary>Called after a change of size or children. Controls that arrange their children override it.</summary>
    public virtual void UpdateLayout()
    {
    }
}
