import { useMemo, useState } from 'react';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { WorkspaceMessage } from '#shell/communities/workspaceMessage.ts';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { VirtualList } from '#ui/lists/VirtualList.tsx';
import { ErrorStateCard } from '#ui/notices/ErrorStateCard.tsx';
import { ChannelMessageItem } from './ChannelMessageItem.tsx';
import { createRowBuilder, type MessageRow } from './messageRow.ts';
import './ChannelMessageList.css';

interface ChannelMessageListProps {
  community: WorkspaceCommunity;
  /** Those of the channel, the oldest first. */
  messages: readonly WorkspaceMessage[];
  onNearBottomChange(isNearBottom: boolean): void;
  /** The reader comes near the oldest message at hand. */
  onReachStart?(): void;
}

/** So near to either end, in pixels, the reader counts as being there. */
const near = { end: 100, start: 2_000 };

/** What was said in a channel, with the newest at the foot. */
export function ChannelMessageList({ community, messages, onNearBottomChange, onReachStart }: ChannelMessageListProps) {
  const { t } = useTranslation('messaging');
  const [buildRows] = useState(createRowBuilder);
  const rows = useMemo(() => buildRows(messages, community), [buildRows, messages, community]);
  function follow({ above, below }: { above: number; below: number }) {
    onNearBottomChange(below <= near.end);
    if (above < near.start) onReachStart?.();
  }
  if (!rows.length) {
    return (
      <div className="chat-list-empty">
        <ErrorStateCard
          state="empty"
          icon="chat"
          title={t('channel.emptyTitle')}
          description={t('channel.emptyBody')}
        />
      </div>
    );
  }
  return (
    <ScrollArea>
      <VirtualList
        className="message-list chat-list"
        items={rows}
        estimate={62}
        label={t('redesign.timelineAria')}
        stickToEnd
        onMove={follow}
      >
        {drawRow}
      </VirtualList>
    </ScrollArea>
  );
}

const drawRow = (row: MessageRow) => (
  <div data-message-id={row.message.id}>
    <ChannelMessageItem {...row} />
  </div>
);
