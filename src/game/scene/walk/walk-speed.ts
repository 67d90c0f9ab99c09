export const walkSpeed = 60 // px a second, whatever the gait
