/** The pictures that a server may send. */
export const avatarTypes = ['image/png', 'image/jpeg', 'image/webp', 'image/avif'];
