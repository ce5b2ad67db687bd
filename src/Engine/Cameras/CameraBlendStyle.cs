namespace Engine;

/// <summary>How the picture passes from one rig to the next, with the numbers that content stores.</summary>
public enum CameraBlendStyle { Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom }
