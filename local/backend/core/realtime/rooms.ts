import type { Member } from './member.ts';

interface Message {
  event?: unknown;
  payload?: unknown;
}

let presenceCount = 0;

/** Who is where, and what they say to each other. */
export class Rooms {
  readonly #rooms = new Map<string, Set<Member>>();

  enter(member: Member): void {
    const name = nameOf(member);
    this.#rooms.set(name, (this.#rooms.get(name) ?? new Set()).add(member));
  }

  leave(member: Member): void {
    const name = nameOf(member);
    const room = this.#rooms.get(name);
    room?.delete(member);
    if (room?.size === 0) this.#rooms.delete(name);
    this.setPresence(member, null);
  }

  topics(): string[] {
    return [...this.#rooms.values()].flatMap(room => [...room].map(member => member.topic.slice('realtime:'.length)));
  }

  broadcast(topic: string, isPrivate: boolean, { event, payload }: Message, sender?: Member): void {
    for (const member of this.#rooms.get(roomName(topic, isPrivate)) ?? []) {
      if (member !== sender || member.config.broadcast?.self)
        member.send('broadcast', { type: 'broadcast', event, payload });
    }
  }

  /** What a client tells the others about itself, or null when it no longer takes part. */
  setPresence(member: Member, presence: unknown): void {
    const left = member.presence;
    if (!presence && !left) return;
    member.presence = presence ? { ...presence, phx_ref: String(++presenceCount) } : undefined;
    const describe = (meta: Member['presence']) => (meta ? { [member.presenceKey]: { metas: [meta] } } : {});
    const change = { joins: describe(member.presence), leaves: describe(left) };
    for (const other of this.#rooms.get(nameOf(member)) ?? []) {
      if (other.config.presence?.enabled) other.send('presence_diff', change);
    }
  }

  presences(member: Member): Record<string, { metas: unknown[] }> {
    const state: Record<string, { metas: unknown[] }> = {};
    for (const { presenceKey, presence } of this.#rooms.get(nameOf(member)) ?? []) {
      if (!presence) continue;
      state[presenceKey] ??= { metas: [] };
      state[presenceKey].metas.push(presence);
    }
    return state;
  }
}

/** Whoever joins a private topic's name without asking for a private channel meets nobody. */
function roomName(topic: string, isPrivate: boolean): string {
  return `${isPrivate ? 'private' : 'public'} ${topic}`;
}

function nameOf({ topic, config }: Member): string {
  return roomName(topic, config.private === true);
}
