using System.Numerics;

namespace Dawnmere.Game;

public sealed partial class DamageInfoManager
{
    /// <summary>One number. Its place follows the world, its clip moves it from there.</summary>
    public sealed class DmgInfoDisplay(DmgInfo root)
    {
        /// <summary>How much room a small number needs, in units, and where it goes when one like it has its place: right, left, then row by row higher.
        /// Large ones need more, and keep others farther away.</summary>
        private static readonly Vector2 MinSize = new(44, 22);
        private static readonly Vector2[] Offsets = [.. Enumerable.Range(0, MaxNumbers)
            .Select(static i => (i % 3) switch { 0 => new Vector2(0, 0), 1 => new(46, 8), _ => new(-46, 8) } + new Vector2(0, i / 3 * 26))];

        private Vector2 _offset, _size;

        public Vector3 worldPos;

        /// <summary>Game time at which its clip has run.</summary>
        public double endTime;

        public string tempAnim = "";

        /// <summary>The clip waits until the number is in its place.</summary>
        public bool isPlay = true;

        public UILabel lab_Value => root.lab_Value!;

        public SceneObject Host => root.Host;

        /// <summary>Where its digits are now.</summary>
        private Vector2 DigitPosition => root.Transform.LocalPosition.AsVector2() + lab_Value.Transform.LocalPosition.AsVector2();

        /// <summary>Keeps it over its place in the world while the camera moves.</summary>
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

        internal void SetContent(string value, string kind, Vector3 kindPlace, string element, DamageNumberStyle look)
        {
            Host.SetActive(true);
            // The clip before this one may have left it anywhere.
            lab_Value.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            (lab_Value.text, lab_Value.fontSize, lab_Value.gradientTop, lab_Value.gradientBottom) = (value, look.size, look.top,
                look.bottom);
            if (root.lab_Type is { } type) (type.text, type.color, type.Transform.LocalPosition) = (kind, look.top, kindPlace);
            _size = Vector2.Max(MinSize, new Vector2(lab_Value.width, kind.Length == 0 ? 0 : kindPlace.Y + MinSize.Y));
            if (root.spr_WX is { } sign)
                (sign.spriteName, sign.Transform.LocalPosition) = (element, new Vector3(-lab_Value.width / 2f - sign.width / 2f - 2, 0, 0));
        }

        /// <summary>Blows fall quickly in a crowd: a number does not begin on top of another one.</summary>
        internal void AvoidOverlap(List<DmgInfoDisplay> others)
        {
            var room = _size;
            foreach (var aside in Offsets)
            {
                _offset = aside * room / MinSize;
                UpdatePosition();
                if (others.Find(IsInTheWay) is not { } other)
                    return;
                room = Vector2.Max(room, other._size);
            }

            bool IsInTheWay(DmgInfoDisplay other) =>
                2 * Vector2.Abs(other.DigitPosition - DigitPosition) is var way && (_size + other._size) is var room && way.X < room.X && way.Y < room.Y;
        }
    }
}
