import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { findAmong } from '#core/people/findAmong.ts';
import type { AuditAction, AuditLogEntry } from '../auditEntry.ts';
import { type AuditedCommunity, type AuditTexts, nameTarget } from '../auditNames.ts';

export interface AuditFilter {
  readonly actor: string;
  readonly target: string;
  readonly action: AuditAction | 'all';
  /** How many days back. */
  readonly range: 'all' | '7' | '30';
}

export const noFilter: AuditFilter = { actor: '', target: '', action: 'all', range: 'all' };

const dayLength = 86_400_000;

/** An entry with the words by which it is found. */
interface FindableEntry {
  readonly entry: AuditLogEntry;
  readonly actor: string;
  readonly target: string;
  readonly time: number;
}

/** Made once, so that each key that somebody types only has to look. */
export function makeFindable(
  entries: readonly AuditLogEntry[],
  community: AuditedCommunity,
  texts: AuditTexts,
): readonly FindableEntry[] {
  const join = (id: string | undefined, ...words: (string | undefined)[]) => {
    const member = findAmong(community.members, id);
    return toPlainLetters([...words, id, member?.displayName, member?.username].join(' '));
  };
  return entries.map(entry => ({
    entry,
    actor: join(entry.actorId),
    target: join(entry.targetId, entry.targetType, nameTarget(entry, community, texts)),
    time: Date.parse(entry.createdAt),
  }));
}

export function filterEntries(
  all: readonly FindableEntry[],
  { actor, target, action, range }: AuditFilter,
  now = Date.now(),
): AuditLogEntry[] {
  const [wantedActor, wantedTarget] = [actor, target].map(text => toPlainLetters(text.trim())) as [string, string];
  const since = range === 'all' ? Number.NEGATIVE_INFINITY : now - Number(range) * dayLength;
  return all
    .filter(
      one =>
        (action === 'all' || action === one.entry.actionType) &&
        one.time >= since &&
        one.actor.includes(wantedActor) &&
        one.target.includes(wantedTarget),
    )
    .map(({ entry }) => entry);
}
