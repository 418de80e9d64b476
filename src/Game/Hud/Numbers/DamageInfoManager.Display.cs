using System.Numerics;

namespace Dawnmere.Game;

public sealed partial class DamageInfoManager
{
    /// <summary>A single damage number. It follows a position in the world, and its animation clip moves it from there.</summary>
    public sealed class DmgInfoDisplay(DmgInfo root)
    {
        /// <summary>In units: the minimum space of a number. Larger numbers use more.</summary>
        private static readonly Vector2 MinSize = new(44, 22);
        /// <summary>Offsets to try for a new number: none, right, left, then the next row above.</summary>
        private static readonly Vector2[] Offsets = [.. Enumerable.Range(0, MaxNumbers)
            .Select(static i => (i % 3) switch { 0 => new Vector2(0, 0), 1 => new(46, 8), _ => new(-46, 8) } + new Vector2(0, i / 3 * 26))];

        private Vector2 _offset, _size;

        public Vector3 worldPos;

        /// <summary>Game time at which the animation ends.</summary>
        public double endTime;

        public string tempAnim = "";

        /// <summary>Whether the animation still has to start. It waits until the number is in its position.</summary>
        public bool isPlay = true;

        public UILabel lab_Value => root.lab_Value!;

        public SceneObject Host => root.Host;

        /// <summary>Current position of the digits.</summary>
        private Vector2 DigitPosition => root.Transform.LocalPosition.AsVector2() + lab_Value.Transform.LocalPosition.AsVector2();

        /// <summary>Follows the world position when the camera moves.</summary>
        public void UpdatePosition()
        {
            if (!Global.MainCamera.Exists() || !Global.UICamera.Exists())
                return;
            UIFollowTarget.PlaceOnScreen(root.Transform, worldPos, Global.MainCamera, Global.UICamera, 0);
            root.Transform.LocalPosition += new Vector3(_offset, 0);
            if (isPlay) Play();
        }

        public void Play()
        {
            isPlay = false;
            root.mAnimation?.Play(tempAnim);
        }

        public void Stop()
        {
            isPlay = true;
            _offset = Vector2.Zero;
            root.mAnimation?.Stop();
            Host.SetActive(false);
        }

        internal void SetContent(string value, string kind, Vector3 labelPosition, string element, DamageNumberStyle style)
        {
            Host.SetActive(true);
            // The previous animation may have left the label anywhere.
            lab_Value.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            (lab_Value.text, lab_Value.fontSize, lab_Value.gradientTop, lab_Value.gradientBottom) = (value, style.size, style.top,
                style.bottom);
            if (root.lab_Type is { } type) (type.text, type.color, type.Transform.LocalPosition) = (kind, style.top, labelPosition);
            _size = Vector2.Max(MinSize, new Vector2(lab_Value.width, kind.Length == 0 ? 0 : labelPosition.Y + MinSize.Y));
            if (root.spr_WX is { } icon)
                (icon.spriteName, icon.Transform.LocalPosition) = (element, new Vector3(-lab_Value.width / 2f - icon.width / 2f - 2, 0, 0));
        }

        /// <summary>Moves a new number aside until it does not overlap others, because hits follow each other quickly in a crowd.</summary>
        internal void AvoidOverlap(List<DmgInfoDisplay> others)
        {
            var room = _size;
            foreach (var offset in Offsets)
            {
                _offset = offset * room / MinSize;
                UpdatePosition();
                if (others.Find(IsInTheWay) is not { } other)
                    return;
                room = Vector2.Max(room, other._size);
            }

            bool IsInTheWay(DmgInfoDisplay other) =>
                2 * Vector2.Abs(other.DigitPosition - DigitPosition) is var direction && (_size + other._size) is var room
                    && direction.X < room.X && direction.Y < room.Y;
        }
    }
}
