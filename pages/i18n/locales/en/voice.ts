/**
 * An empty constant object, so it offers no English strings.
 */
export const voice = {} as const;
