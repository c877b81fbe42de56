namespace VTPublic.UniqueIdentifier;

/// <param name="uid">Empty after a failure.</param>
public delegate void IdentifierReceivedHandler(bool success, string uid);
