using System.Numerics;

namespace Dawnmere.Scripts.Chat;

/// <summary>Says before the words who will hear them, when that is not everybody near.</summary>
public sealed class ChatTarget : Behaviour
{
    private const int Gap = 6;

    public TextBox Line = null!;
    public UILabel Words = null!;

    private string _shown = "";
    private int _taken;

    protected override void OnUpdate()
    {
        var target = Line.isSelected || Line.Text.Length > 0 ? ChatWriter.Target : "";
        if (target == _shown)
            return;
        Words.text = _shown = target;
        var taken = target.Length > 0 ? Words.width + Gap : 0;
        Line.label!.width -= taken - _taken;
        Line.label.Transform.LocalPosition += new Vector3(taken - _taken, 0, 0);
        _taken = taken;
    }
}
