import { useEffect, useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { runAt } from '#core/state/runAt.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Notice } from '#ui/notices/Notice.tsx';
import { explainTimeout } from '#voice/rooms/explainTimeout.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { isEventOver } from '../../events/eventCountdownStatus.ts';
import { reminderMinutes } from '../../events/eventReminderService.ts';
import { useCommunity } from '../../joined/useCommunity.ts';
import { openCommunity } from '../../opening/openCommunity.ts';
import { roomIcons, useEventRoom } from '../look/voiceRooms.ts';

/** Leads into the room in which people meet, from the moment they are reminded until the event is over. */
export function RoomButton({ event }: { event: CommunityEvent }) {
  const { t } = useTranslation('events');
  const shell = useShell();
  const room = useEventRoom(event);
  const community = useCommunity(event.communityId);
  const { startsAt, communityId, locationType } = event;
  const opensAt = Date.parse(startsAt) - reminderMinutes * 60_000;
  const [, lookAgain] = useState<number>();
  useEffect(
    () => (opensAt > serverClock.now() ? runAt(opensAt, () => lookAgain(opensAt), serverClock.now) : undefined),
    [opensAt],
  );
  if (!room || isEventOver(event) || event.status === 'draft') return null;
  if (community?.ownTimeout && Date.parse(community.ownTimeout.until) > opensAt) {
    return <Notice>{explainTimeout(community.name, community.ownTimeout)}</Notice>;
  }
  if (serverClock.now() < opensAt) return null;
  return (
    <Button
      kind="primary"
      icon={roomIcons[locationType]}
      onClick={() => void openCommunity(shell, communityId, room.id)}
    >
      {t(locationType === 'video_room' ? 'detail.openMeeting' : 'detail.openRoom')}
    </Button>
  );
}
