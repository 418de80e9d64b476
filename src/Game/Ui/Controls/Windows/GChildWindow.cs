namespace ZaVidaRideva.GameEngine.Logic
{
    /// <summary>What lies behind a window and keeps clicks from the rest.</summary>
    public enum ChildWindowModalType { None, BlackBak, TransBak, Translucent, Translucent2, TranslucentGUI, TransluceNew }
}

namespace Dawnmere.Game
{
    /// <summary>A window of its own within a screen: it has a body, perhaps a ground that takes all clicks beside it, and tells
    /// with a number how it was closed.</summary>
    public partial class GChildWindow : UserControl
    {
        /// <summary>How many there have ever been.</summary>
        public static int TotalChildWindowCount;

        public SpriteSL? Body;
        public SceneObject? ModalBak;
        public UISprite? ModalBakSprite;

        /// <summary>The first is for whoever opens it.</summary>
        public string openWndSound = "", closeWndSound = "";

        // What the owner keeps here.
        public bool IsCache, IsShowModal;
        public string TitleText = "", ImgTitle = "";

        /// <summary>Whether it hides when it is closed. Without an answer it is destroyed, unless "GoogleReturn" is 0.</summary>
        [NotSerialized] public ChildWindowCloseEventHandler? ChildWindowClose;

        /// <summary>The player has clicked beside it.</summary>
        [NotSerialized] public ChildWindowCloseEventHandler? ChildWindowModalBakClick;

        private bool _controlsScene, _isSceneAudible = true;
        private float _backdropAlpha = 1;

        public SpriteSL? BodyPresenter => Body;

        public double Left { get => X; set => X = value; }

        public double Top { get => Y; set => Y = value; }

        public double ZIndex { get => Z; set => Z = value; }

        /// <summary>How it was closed; -1 before.</summary>
        public int MessageBoxReturn { get; private set; } = -1;

        /// <summary>Where the player touched the screen when it opened.</summary>
        public Point WinTouchPos { get; set; }

        /// <summary>What on the map it belongs to; (0, 0) for nothing.</summary>
        public Point MapPoint { get; set; }

        public bool Modal { set => EngineUtils.SetActive(ModalBak, value); }

        public ChildWindowModalType ModalType
        {
            get;
            set
            {
                field = value;
                Modal = value != ChildWindowModalType.None;
                if (!ModalBakSprite.Exists() || value == ChildWindowModalType.None)
                    return;
                ModalBakSprite.Enabled = value != ChildWindowModalType.TransBak;
                if (ModalBakSprite.Enabled)
                    ModalBakSprite.spriteName = value == ChildWindowModalType.BlackBak ? "black_bak" : "modal_bak";
                ModalBakSprite.alpha = value == ChildWindowModalType.TransluceNew ? 0.1f : _backdropAlpha;
            }
        }

        /// <summary>The world is quieter while the window is shown. That can only be switched on.</summary>
        public bool ControllSceneCamera
        {
            get => _controlsScene;
            set
            {
                if (!value || _controlsScene)
                    return;
                _controlsScene = true;
                SetScenceCamera(!IsActiveAndEnabled);
            }
        }

        /// <summary>Closes the window; its owner hears how, and may keep it in sight.</summary>
        public void NotifyClose(int boxReturn)
        {
            WindowManage.RemoveWindows(this);
            MessageBoxReturn = boxReturn;
            if (ChildWindowClose == null)
            {
                if (Global.VersionCode > 0 && Global.HasGoogleReturn())
                    Destroy(Host);
            }
            else if (ChildWindowClose(this, EventArgs.Empty))
                Visibility = false;
        }

        public void ClearChildWindowCloseEvents() => ChildWindowClose = null;

        /// <summary>Whether the player has gone away from what it belongs to.</summary>
        public bool IsOutViewRange(Point p) =>
            MapPoint is { X: not 0, Y: not 0 } && !Global.InCircle(p, MapPoint, Global.Data.MaxUnWatchDistance);

        public override void InitializeComponent()
        {
            if (ModalBakSprite.Exists())
            {
                _backdropAlpha = ModalBakSprite.alpha;
                ModalBakSprite.Resize(BasePanel.BackgroundSize, BasePanel.BackgroundSize);
            }
            if (ModalBak.Exists())
                UIEventListener.Get(ModalBak).onClick = _ => ChildWindowModalBakClick?.Invoke(this, EventArgs.Empty);
            // A finger that holds the stick would go on walking behind the window.
            if (Global.Joystick.OrNull() is { CurrPressed: true } stick) stick.OnPress(false);
            TotalChildWindowCount++;
        }

        protected override void OnEnabled()
        {
            base.OnEnabled();
            SetScenceCamera(false);
        }

        protected override void OnDisabled()
        {
            if (closeWndSound.Length > 0)
                KyAudioManager.Instance.PlaySound(closeWndSound);
            SetScenceCamera(true);
            base.OnDisabled();
        }

        protected override void OnDestroyed()
        {
            WindowManage.RemoveWindows(this);
            base.OnDestroyed();
        }

        private void SetScenceCamera(bool isShown)
        {
            if (!_controlsScene || _isSceneAudible == isShown)
                return;
            _isSceneAudible = isShown;
            UIManager.Instance.Suppression.Set(this, SuppressedParts.Sound, !isShown);
            if (isShown) PlayZone.GlobalPlayZone?.OpenSceneCamera();
        }
    }
}
