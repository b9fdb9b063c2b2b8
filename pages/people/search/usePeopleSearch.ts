import { useState } from 'react';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { blockedUserIds } from '../relations/blockedUserIds.ts';
import { fitsIdentity } from './fitsIdentity.ts';
import { normalizeIdentityQuery, type PersonSearchResult, peopleSearchService } from './peopleSearchService.ts';

const pauseInTyping = 250;

/**
 * Finds people when the person pauses. Until the answer is there, whoever of the last one fits the longer text stays.
 * Waits for ever while the text is too short to search.
 */
export function usePeopleSearch(text: string): Loaded<readonly PersonSearchResult[]> {
  const { use } = useShell();
  const query = normalizeIdentityQuery(text);
  const found = useLoaded(
    query,
    onceTyped(() => use(peopleSearchService).searchByIdentity(text), pauseInTyping),
  );
  const [last, setLast] = useState<readonly PersonSearchResult[]>([]);
  if (found.state === 'there' && found.data !== last) setLast(found.data);
  const blocked = useShellValue(shell => shell.use(blockedUserIds));
  const show = (people: readonly PersonSearchResult[]) => people.filter(({ userId }) => !blocked.includes(userId));
  if (found.state === 'there') return { ...found, data: show(found.data) };
  const early = found.state === 'waiting' && query ? show(last).filter(person => fitsIdentity(query, person)) : [];
  return early.length ? { ...found, state: 'there', data: early } : found;
}
