import type { Direction } from '#communities/rules/channelCategories.ts';
import { PlaceButtons } from '#communities/structure/PlaceButtons.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { namePolicy } from '../../model/joinPolicy.ts';
import type { CommunityMeetingRoom } from '../meetingRoom.ts';
import { roomIcons } from './roomWords.ts';

interface RoomRowProps {
  room: CommunityMeetingRoom;
  place: number;
  count: number;
  onOpen(): void;
  /** As the two below, missing for those who may not. */
  onMove: ((direction: Direction) => void) | undefined;
  onEdit: (() => void) | undefined;
  onRemove: (() => void) | undefined;
}

export function RoomRow({ room, place, count, onOpen, onMove, onEdit, onRemove }: RoomRowProps) {
  const { t, locale } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { t: tEvents } = useTranslation('events');
  const { t: tFeed } = useTranslation('feed');
  const {
    title,
    description,
    mode,
    capabilities,
    joinPolicy,
    activeSessionCount,
    maxParticipants,
    waitingRoomEnabled,
  } = room;
  const facts = [
    t(`rooms.mode.${mode}`),
    namePolicy(joinPolicy, locale),
    waitingRoomEnabled && t('rooms.waiting'),
    t('rooms.max', { count: maxParticipants }),
    capabilities.canShareScreen && t('rooms.capability.screen'),
    activeSessionCount > 0 ? t('rooms.activeSessions', { count: activeSessionCount }) : description || t('rooms.ready'),
  ];
  return (
    <li aria-label={title}>
      <ListRow
        start={<Icon name={roomIcons[mode]} size={18} />}
        title={title}
        mark={activeSessionCount > 0 && <Tag tone="live">{tEvents('status.live')}</Tag>}
        detail={facts.filter(Boolean).join(' · ')}
        quiet={
          <>
            {onMove && <PlaceButtons name={title} place={place} count={count} onMove={onMove} />}
            {onEdit && <IconButton icon="edit" size="s" label={tCommon('action.edit')} onClick={onEdit} />}
            {onRemove && <IconButton icon="trash" size="s" label={tCommon('action.remove')} onClick={onRemove} />}
          </>
        }
        end={
          <Button kind="quiet" size="s" onClick={onOpen}>
            {tFeed('homeRails.open')}
          </Button>
        }
      />
    </li>
  );
}
