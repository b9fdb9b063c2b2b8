import { useEffect, useMemo, useState } from 'react';
import { communityMessagingCopy } from '#chat/copy/communityMessagingCopy.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pastMembers } from '#people/members/pastMembers.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { SlotPlace } from '#shell/kernel/SlotPlace.tsx';
import { groupConversations } from '../../groups/groupConversations.ts';
import { directMessages } from '../../messages/directMessages.ts';
import { groupPlace } from '../../messages/directPlace.ts';
import type { GroupThread } from '../../records/groupConversation.ts';
import { TalkArea } from '../conversation/TalkArea.tsx';
import { conversationTop } from '../conversationTop.ts';
import { describePastCalls } from './describePastCalls.ts';
import { GroupHeader } from './GroupHeader.tsx';

interface GroupChatPanelProps {
  group: GroupThread;
  areDetailsOpen: boolean;
  onToggleDetails(): void;
}

/** What the people of a group say to each other. Another group needs another component: give it a `key`. */
export function GroupChatPanel({ group, areDetailsOpen, onToggleDetails }: GroupChatPanelProps) {
  const { locale } = useTranslation('messaging');
  const { use, userId } = useShell();
  const controller = use(groupConversations);
  const { id, name, members, messages } = group;
  const [search, setSearch] = useState<string>();
  useEffect(() => use(directMessages).openGroup(id), [use, id]);

  const past = use(pastMembers);
  useEffect(() => {
    const present = new Set(members.map(member => member.id));
    const writers = new Set(messages.map(message => message.author_id));
    void past.look([...writers].filter(userId => !present.has(userId)));
  }, [past, members, messages]);
  const whoLeft = useStoreValue(past);
  const authors = useMemo(() => {
    const known = new Map(members.map(member => [member.id, member.name]));
    const gone = communityMessagingCopy(locale, 'unknownMember');
    return {
      nameOf: (userId: string) => known.get(userId) ?? whoLeft.get(userId)?.displayName ?? gone,
      areNamed: true,
    };
  }, [members, whoLeft, locale]);
  const markRead = useMemo(() => (messageId: string) => controller.markVisible(id, messageId), [controller, id]);
  const calls = useMemo(() => describePastCalls(group, userId), [group, userId]);
  const lastReadMessageId = group.lastReadMessageId ?? undefined;
  return (
    <>
      <GroupHeader
        group={group}
        search={search}
        onSearch={setSearch}
        areDetailsOpen={areDetailsOpen}
        onToggleDetails={onToggleDetails}
      />
      <SlotPlace slot={conversationTop} props={{}} />
      <TalkArea
        talk={{
          place: groupPlace(id),
          name,
          authors,
          lastReadMessageId,
          isRequest: false,
          calls,
          isMuted: Boolean(group.mutedUntil),
          markRead,
        }}
        search={search}
        onSearch={setSearch}
      />
    </>
  );
}
