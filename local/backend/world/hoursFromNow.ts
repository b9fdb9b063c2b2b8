/** A moment of the world, by how far it lies from the one in which the world is made. */
export const hoursFromNow = (hours: number): string => new Date(Date.now() + hours * 3_600_000).toISOString();

export const hoursAgo = (hours: number): string => hoursFromNow(-hours);
