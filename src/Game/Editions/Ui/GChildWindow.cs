namespace ZaVidaRideva.GameEngine.Logic
{
    /// <summary>The backdrop behind a window. Any type but None blocks clicks on everything behind the window.</summary>
    public enum ChildWindowModalType { None, BlackBak, TransBak, Translucent, Translucent2, TranslucentGUI, TransluceNew }
}

namespace Dawnmere.Game
{
    /// <summary>A window inside a screen, with an optional modal backdrop. It reports a number that says how it was closed.</summary>
    public partial class GChildWindow : UserControl
    {
        /// <summary>Number of windows created since the start.</summary>
        public static int TotalChildWindowCount;

        public SpriteSL? Body;
        public SceneObject? ModalBak;
        public UISprite? ModalBakSprite;

        /// <summary>Sounds for opening and closing. The window itself plays only the closing sound.</summary>
        public string openWndSound = "", closeWndSound = "";

        // Set and used by the owner only.
        public bool IsCache, IsShowModal;
        public string TitleText = "", ImgTitle = "";

        /// <summary>Called when the window closes. Returns whether to hide it. Without a handler the window stays visible, or is destroyed
        /// if <see cref="Global.VersionCode"/> is above 0 and the setting "GoogleReturn" is not 0.</summary>
        [NotSerialized] public ChildWindowCloseEventHandler? ChildWindowClose;

        /// <summary>Raised when the player clicks beside the window.</summary>
        [NotSerialized] public ChildWindowCloseEventHandler? ChildWindowModalBakClick;

        private bool _controlsScene, _isSceneAudible = true;
        private float _backdropAlpha = 1;

        public SpriteSL? BodyPresenter => Body;

        public double Left { get => X; set => X = value; }

        public double Top { get => Y; set => Y = value; }

        public double ZIndex { get => Z; set => Z = value; }

        /// <summary>How the window was closed, or -1 while it is open.</summary>
        public int MessageBoxReturn { get; private set; } = -1;

        /// <summary>For scripts: the position of the click that opened the window.</summary>
        public Point WinTouchPos { get; set; }

        /// <summary>Position of the map object that the window belongs to, or (0, 0) if there is none.</summary>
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

        /// <summary>Whether the sounds of the game world are reduced while the window is visible. It can only be switched on.</summary>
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

        /// <summary>Closes the window and reports how. The owner's handler may keep it visible.</summary>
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

        /// <summary>Whether the player has walked too far away from the map object that the window belongs to.</summary>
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
            // Release the joystick, or the character would keep walking behind the window.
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
