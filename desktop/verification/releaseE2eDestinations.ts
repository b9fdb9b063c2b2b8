interface Destination {
  host: string;
  action: 'allow' | 'cancel';
}

const mostDestinations = 200;
const longestHost = 180;
const destinations: Destination[] = [];

/** Remembers for the run's report what its network isolation let through or cancelled. */
export function noteReleaseE2eDestination(host: string, action: Destination['action']) {
  if (destinations.length < mostDestinations) {
    destinations.push({ host: host.slice(0, longestHost) || 'unknown', action });
  }
}

export const releaseE2eDestinations = (): Destination[] => destinations.map(destination => ({ ...destination }));
