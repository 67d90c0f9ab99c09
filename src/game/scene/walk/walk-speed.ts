export const walkSpeed = 60 // px per second, for walking and for running
