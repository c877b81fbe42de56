using Engine;
using VTHFPublic;
using VTPublic.UI;
using VTPublic.XQ.Login;

namespace Q7B3;

// From Starting to Welcome, and on to LoggingIn and Playing. A lost line leads from there to ComingBack, all else to Welcome.
public static partial class GameLogin
{
    /// <summary>What only one state needs to know is its own, and ends with it.</summary>
    abstract class State
    {
        /// <summary>A role is in the game, be it without a line for a while.</summary>
        public virtual bool Plays => false;

        /// <summary>A connection is ready: the server takes questions.</summary>
        public virtual void OnHello() { }

        /// <summary>The server has let the role in. It counts only where somebody waits for it.</summary>
        public virtual void OnEntered() { }

        /// <summary>The server can't be reached, or the connection has ended. A role in the game may have a key to come back with.</summary>
        public virtual void OnLost()
        {
            if (Plays && NetLogin.QuickKey != 0) ComeBack();
            else GiveUp(Gateway.Refusal != "" ? Gateway.Refusal : "网络错误");
        }

        /// <summary>The player has read the reason.</summary>
        public virtual void OnRefused(int error)
        {
            const int MinorsHours = 102, MinorsDailyLimit = 103;

            if (error is MinorsHours or MinorsDailyLimit) GameConnection.Close();     // their panel leads on; the welcome dialog would cover it
            else if (IsGone(error) || IsBarred(error)) MakeRoom(IsGone(error));
            else Leave();
        }

        // These say something of the account alone, see ErrorTipMgr. All others would meet whoever comes next, too.
        static bool IsGone(int error) => error is 1 or 14 or 23 or 41 or 197;
        static bool IsBarred(int error) => error is 13 or 15 or 52 or 86 or 98 or 99 or 110 or 122 or 123 or 193 or 195 or 216 or 631;

        /// <summary>Unless the player has gone on by then.</summary>
        protected void ConnectAfter(float seconds) => TimerManager.AddTimer(seconds, false, () =>
        {
            if (_state == this) Connect();
        });
    }

    /// <summary>The title is up. The SDK waits for the first connection.</summary>
    sealed class Starting : State
    {
        public override void OnHello()
        {
            LoadingMgr.Instance.CloseLoading();
            Accounts.SetUp();
            Go(new Welcome { IsConnected = true });
            Resume();
        }
    }

    /// <summary>The SDK's dialogs are up. They use the connection, and tell the player themselves while there is none.</summary>
    sealed class Welcome : State
    {
        /// <summary>The next login can use the connection, since none has done so.</summary>
        public bool IsConnected { get; set; }

        float _pause = 1;
        string _told = Gateway.Refusal;     // by whoever has led back here

        public override void OnHello() => (IsConnected, _pause) = (true, 1);

        /// <summary>Many may wait for the same server, so each asks less and less often, and at a moment of his own.</summary>
        public override void OnLost()
        {
            const float LongestPause = 30;

            IsConnected = false;
            if (Gateway.Refusal != "" && Gateway.Refusal != _told) Toast.Show(_told = Gateway.Refusal);
            ConnectAfter(_pause * (0.5f + App.Random.NextSingle()));
            _pause = Math.Min(_pause * 2, LongestPause);
        }

        public override void OnRefused(int error) { }    // the hello was, and asking again at once would never end
    }

    /// <summary>The account is known. Its player chooses or makes a role.</summary>
    sealed class LoggingIn(string account, string password) : State
    {
        const int AsDigest = 1;

        /// <summary>The server waits for the player to prove himself.</summary>
        public bool IsHeld { get; set; }

        public override void OnHello()
        {
            Protection.Prove();
            NetLogin.Instance.C2SLoginAccount(account, password, AsDigest, "{}");
        }

        public override void OnEntered() => EnterHall();

        public override void OnRefused(int error)
        {
            if (GameScreen.Current is not NewRoleScreen) base.OnRefused(error);    // there, another name may do
        }
    }

    /// <summary>Another server expects the role, and knows it by the key.</summary>
    sealed class SentOn(bool plays, int index, string key) : State
    {
        public override bool Plays => plays;

        public override void OnHello() => NetLogin.Instance.C2SSkipLogin(index, key);

        public override void OnEntered() => EnterHall();
    }

    static void EnterHall()
    {
        HallScreen.Open();
        Play();
    }

    static void Play()
    {
        LoadingMgr.Instance.CloseLoading();
        Go(new Playing());
        VTPublic.VtBugly.Identify();
    }

    sealed class Playing : State
    {
        public override bool Plays => true;
    }

    static void ComeBack()
    {
        Go(new ComingBack());
        Wait(SecondsToComeBack);
        Connect();
    }

    /// <summary>The role enters again, with a key in place of the password. The player's screen waits for it as it is.</summary>
    sealed class ComingBack : State
    {
        public override bool Plays => true;

        public override void OnHello() => NetLogin.Instance.C2SLoginQuick(Player.Role.Id);

        /// <summary>An answer may have been lost with the line, so the role's name is asked for again.</summary>
        public override void OnEntered()
        {
            Naming.Close();
            Play();
            NetLogin.Instance.C2SRequestPlayerInfo(Player.Role.Id);
        }

        public override void OnLost() => ConnectAfter(1);
    }
}
