using Engine;

namespace Client;

/// <summary>The screen that the game runs in, which most plugins want to know.</summary>
static class AndroidActivity
{
    internal static Java Current => Java.Class("com.vantor.player.GamePlayer").Get<Java>("currentActivity");
}
