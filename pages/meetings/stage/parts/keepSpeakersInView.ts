interface Person {
  readonly identity: string;
  readonly isLocal: boolean;
  readonly isSpeaking: boolean;
  readonly cameraEnabled: boolean;
}

/**
 * Everybody has a place and keeps it, so that no face jumps away under somebody's eyes. Only who speaks or shows themselves
 * on a later page comes to the first, and changes places with somebody there who does neither. Whoever speaks may also take
 * the place of somebody who is only seen.
 */
export function keepSpeakersInView(
  before: readonly string[],
  people: readonly Person[],
  perPage: number,
): readonly string[] {
  const present = new Map(people.map(person => [person.identity, person]));
  const order = [...new Set([...before, ...present.keys()])].filter(identity => present.has(identity));
  const waits = (identity: string) => {
    const { isLocal, isSpeaking, cameraEnabled } = present.get(identity)!;
    return !isLocal && !isSpeaking && !cameraEnabled;
  };
  const gives = (identity: string) => !present.get(identity)!.isLocal && !present.get(identity)!.isSpeaking;
  for (const [at, identity] of order.entries()) {
    const { isSpeaking, cameraEnabled } = present.get(identity)!;
    if (at < perPage || !(isSpeaking || cameraEnabled)) continue;
    const first = order.slice(0, perPage);
    const place = first.findLastIndex(waits);
    const taken = place < 0 && isSpeaking ? first.findLastIndex(gives) : place;
    if (taken >= 0) [order[taken], order[at]] = [identity, order[taken]!];
  }
  return order.length === before.length && order.every((identity, at) => identity === before[at]) ? before : order;
}
