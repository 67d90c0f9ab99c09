export const walkSpeed = 60 // px per second, whatever the gait
