using Engine;
using Framework;

namespace Game;

/// <summary>
/// A label that shows as whom the player is signed in to the platform's account service. Hidden if the service has no
/// name for the player.
/// </summary>
public sealed class UserNameDisplay : SmallText
{
    public UserNameDisplay()
        : base(Text.Key("Menu_User_Name").With("$UserName", Text.Verbatim(GameAccount.Service.PlayerName))) =>
        Active = GameAccount.Service.PlayerName != "";
}
