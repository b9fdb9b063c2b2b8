import { createElement, useEffect, useMemo, useRef } from 'react';
import { fitWords, plainNamesOf, toPlainWords } from '#core/identifiers/fitWords.ts';
import { onceTyped } from '#core/loading/onceTyped.ts';
import { type Loaded, useLoaded } from '#core/loading/useLoaded.ts';
import { useLookRegularly } from '#core/loading/useLookRegularly.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import type { ServiceError, ServiceResult } from '#core/values/serviceResult.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { currentTheme } from '../../chrome/currentTheme.ts';
import { useShell } from '../../kernel/ShellProvider.tsx';
import type { Shell } from '../../kernel/shell.ts';
import { useShortcutLabel } from '../../keyboard/useShortcutLabel.ts';
import { type Candidate, knownThings, type PaletteResult, paletteSources } from '../paletteSources.ts';
import { listCommands } from './listCommands.tsx';
import { paletteCopyFor } from './paletteCopy.ts';

const mostInGroup = 6;

/** The group of the best result comes first. */
export function arrangeResults(candidates: readonly Candidate[], most = mostInGroup): PaletteResult[] {
  const groups = Map.groupBy(
    candidates.toSorted((one, other) => other.fit - one.fit),
    ({ group }) => group,
  );
  return [...groups].flatMap(([group, found]) => found.slice(0, most).map(one => ({ ...one.show(), group })));
}

/** What is known here answers each key at once; what others have to ask for follows below it. */
export function usePaletteResults(query: string) {
  const shell = useShell();
  const { t, locale } = useTranslation('navigation');
  const theme = useStoreValue(currentTheme);
  const lockKeys = useShortcutLabel('lockApp');
  const things = shell.use(knownThings);
  const change = useStoreValue(things);
  const commands = useMemo(
    () => listCommands(shell, { locale, t, theme, lockKeys }),
    [shell, locale, t, theme, lockKeys],
  );
  // biome-ignore lint/correctness/useExhaustiveDependencies: a change may bring more to find
  const known = useMemo((): PaletteResult[] => {
    const words = toPlainWords(query).split(' ').filter(Boolean);
    if (!words.length) return [...things.suggest(), ...commands];
    const fitting = commands.map(command => ({
      group: command.group,
      fit: fitWords(words, plainNamesOf(command, command.label, command.detail ?? '')),
      show: () => command,
    }));
    return arrangeResults([...things.search(words), ...fitting.filter(({ fit }) => fit > 0)]);
  }, [things, change, commands, query]);
  const { reload, ...asked } = useAskedResults(query);
  // What is gone here may be closed to the person by now, and others have told of it before.
  const before = useRef({ query, known });
  useEffect(() => {
    const last = before.current;
    before.current = { query, known };
    const ids = new Set(known.map(({ id }) => id));
    if (last.query === query && last.known.some(({ id }) => !ids.has(id))) reload();
  }, [query, known, reload]);
  const results = useMemo(() => {
    const late = leaveOut(asked.results, known);
    const below = placeBelow(known, late, mostInGroup);
    const isCut = late.length > below.length;
    return [...known, ...below, ...(isCut ? [showAll(shell, query, paletteCopyFor(locale).showAll)] : [])];
  }, [shell, locale, query, known, asked.results]);
  return { ...asked, results };
}

const showAll = (shell: Shell, query: string, label: string): PaletteResult => ({
  id: 'show-all',
  group: 'Actions',
  label,
  start: createElement(Icon, { name: 'search', size: 18 }),
  run: () => void shell.navigation.open({ view: 'mentionFeed', surface: 'search', query: query.trim() }),
});

/** The same thing may be known here and found by several who were asked. */
export function leaveOut(found: readonly PaletteResult[], known: readonly PaletteResult[]): PaletteResult[] {
  const ids = new Set(known.map(({ id }) => id));
  return found.filter(({ id }) => !ids.has(id) && ids.add(id));
}

/** What arrives late gets headings of its own, so that nothing moves that people may already be reaching for. */
export function placeBelow(
  known: readonly PaletteResult[],
  late: readonly PaletteResult[],
  most?: number,
): PaletteResult[] {
  const groups = new Set(known.map(({ group }) => group));
  return [...Map.groupBy(late, ({ group }) => group)].flatMap(([group, found]) => {
    const heading = groups.has(group) ? `more${group}` : group;
    return found.slice(0, most).map(result => ({ ...result, group: heading }));
  });
}

const nothing: readonly PaletteResult[] = [];
/** Nobody is told of what is closed to them by now. In milliseconds. */
const longestOutdated = 30_000;

interface Found {
  readonly answers: readonly ServiceResult<readonly PaletteResult[]>[];
  readonly results: readonly PaletteResult[];
  readonly failure: ServiceError | undefined;
}

/** What others find who have to ask for it. */
export function useAskedResults(text: string) {
  const shell = useShell();
  const query = text.trim();
  const sources = shell.features.entriesOf(paletteSources);
  const isAsking = query !== '' && sources.length > 0;
  const search = onceTyped<Found>(async signal => {
    const latest = await Promise.all(sources.map(search => search(query, signal, shell)));
    // What was found stays when it can't be looked for again.
    const answers = latest.map((answer, at) => (answer.ok ? answer : (asked.data?.answers[at] ?? answer)));
    const results = answers.flatMap(answer => (answer.ok ? answer.data : []));
    return { ok: true, data: { answers, results, failure: answers.find(answer => !answer.ok)?.error } };
  });
  const asked: Loaded<Found> = useLoaded(isAsking ? query : undefined, search);
  const answer = asked.data;
  const { reload } = asked;
  useLookRegularly(reload, longestOutdated);
  return { loading: isAsking && !answer, results: answer?.results ?? nothing, failure: answer?.failure, reload };
}
