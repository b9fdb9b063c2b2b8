import { useEffect, useMemo } from 'react';
import { type ParsedMention, parseMentions } from '#core/messaging/mentions.ts';
import type { ReadableStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { mentionClient } from '../../text/mentionClient.ts';
import {
  type MentionIdentity,
  type MentionIdentityCache,
  mentionIdentityCache,
} from '../../text/mentionIdentityCache.ts';

export interface ShownMention extends ParsedMention {
  /** Undefined until it is known whom the name belongs to, and for good when it is nobody's. */
  readonly person: MentionIdentity | undefined;
  readonly callsYou: boolean;
}

const identities = kept('identities', ({ use }): ReadableStore<MentionIdentityCache> => {
  const cache = use(mentionIdentityCache);
  return { getSnapshot: () => cache, subscribe: listener => cache.subscribe(() => listener(cache)) };
});

/** Whom a text names. */
export function useMentions(body: string, currentUserId: string): ShownMention[] {
  const mentions = useMemo(() => parseMentions(body), [body]);
  const { use } = useShell();
  const people = useStoreValue(use(identities), cache =>
    mentions.map(({ normalized }) => cache.findByHandle(normalized)),
  );
  const isSomebodyUnknown = people.includes(undefined);
  useEffect(() => {
    if (isSomebodyUnknown) void use(mentionClient).resolveMentionHandles(body);
  }, [use, body, isSomebodyUnknown]);
  return mentions.map((mention, at) => {
    const person = people[at];
    return { ...mention, person, callsYou: mention.kind !== 'handle' || person?.userId === currentUserId };
  });
}
