/** Takes requests from the one before it, and hands them on to `send` as it sees fit. */
export type Station = (send: typeof fetch) => typeof fetch;

/** Each request passes the stations from the first to the last, its answer the other way. */
export const passThrough = (stations: readonly Station[], line: typeof fetch): typeof fetch =>
  stations.reduceRight((send, station) => station(send), line);
