import { type KeyboardEvent, useEffect, useRef, useState } from 'react';
import { fitWords, toPlainWords } from '#core/identifiers/fitWords.ts';
import { toPlainLetters } from '#core/identifiers/toPlainLetters.ts';
import { beginsMention, findNameQuery } from '#core/messaging/mentions.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { type MentionCandidate, type MentionContext, mentionClient } from '../text/mentionClient.ts';
import { reduceMentionKeyboard } from '../text/reduceMentionKeyboard.ts';
import { everyone } from './everyone.ts';

export interface MentionSuggestions {
  readonly candidates: readonly MentionCandidate[];
  readonly activeIndex: number;
  activate(index: number): void;
  /** Looks for people once the writer pauses at an "@…". */
  follow(text: string, caret: number): void;
  close(): void;
  /** Answers whether the key was meant for the list. */
  handleKey(event: KeyboardEvent, choose: (candidate: MentionCandidate) => void): boolean;
}

const writersPause = 250;
const closed = { candidates: [] as readonly MentionCandidate[], activeIndex: 0 };

/** The people whom the writer may mean; `listNearby` knows them before a letter is typed. */
export function useMentionSuggestions(
  context: MentionContext,
  listNearby?: () => readonly MentionCandidate[],
): MentionSuggestions {
  const client = useShell().use(mentionClient);
  const [list, setList] = useState(closed);
  const lookup = useRef<ReturnType<typeof setTimeout>>(undefined);

  useEffect(() => () => clearTimeout(lookup.current), []);

  function close() {
    clearTimeout(lookup.current);
    lookup.current = undefined;
    setList(closed);
  }

  return {
    ...list,
    activate: activeIndex => setList({ ...list, activeIndex }),
    close,
    follow(text, caret) {
      clearTimeout(lookup.current);
      lookup.current = undefined;
      const all = context.communityId ? [everyone] : [];
      if (listNearby && beginsMention(text, caret))
        return setList({ ...closed, candidates: [...listNearby(), ...all] });
      const typed = findNameQuery(text, caret)?.query.toLowerCase();
      if (!typed) return setList(closed);
      const words = toPlainWords(typed).split(' ');
      // Friends come first, but Enter takes whoever is called so: Lena, not Anna-Lena. Nobody calls everybody by a slip.
      const fitOf = (one: MentionCandidate) => {
        if (one.handle === typed) return Number.POSITIVE_INFINITY;
        return one === everyone ? 0 : fitWords(words, [one.handle, one.displayName].map(toPlainWords));
      };
      const show = (candidates: readonly MentionCandidate[]) => {
        const fits = candidates.map(fitOf);
        setList(candidates.length ? { candidates, activeIndex: fits.indexOf(Math.max(...fits)) } : closed);
      };
      // The list neither comes and goes under the writer's hands nor shows anybody whom they no longer mean.
      const near = list.candidates.filter(candidate => candidate !== everyone && isMeant(candidate, typed));
      show(near);
      const pause = setTimeout(async () => {
        const found = await client.searchMentionCandidates(typed, context);
        // The backend knows no names in other alphabets.
        if (lookup.current !== pause) return;
        // Not before: alone in the list, it would take the Enter of whoever means Eve.
        show([...(found.length ? found : near), ...all.filter(({ handle }) => handle.startsWith(typed))]);
      }, writersPause);
      lookup.current = pause;
    },
    handleKey(event, choose) {
      const { candidates, activeIndex } = list;
      const state = { open: candidates.length > 0, index: activeIndex, count: candidates.length };
      const { action, index } = reduceMentionKeyboard(event.key, state);
      if (action === 'none') return false;
      event.preventDefault();
      // Nothing that is found later may change a list in which somebody chooses.
      close();
      if (action === 'move') setList({ ...list, activeIndex: index });
      if (action === 'select') choose(candidates[index]!);
      return true;
    },
  };
}

const isMeant = ({ handle, displayName }: MentionCandidate, typed: string) =>
  [handle, ...displayName.split(' ')].some(name => toPlainLetters(name).startsWith(toPlainLetters(typed)));
