namespace Engine;

/// <summary>The easing of a camera's transition from one rig to the next. Content stores the numeric values.</summary>
public enum CameraBlendStyle { Cut, EaseInOut, EaseIn, EaseOut, HardIn, HardOut, Linear, Custom }
