import { useEffect } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Tag } from '#ui/controls/Tag.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import type { EventPublicAddress } from '../../addresses/publicAddress.ts';
import { publicAddressService } from '../../addresses/publicAddressService.ts';
import { CommunityMark } from '../../branding/CommunityArt.tsx';
import { channelIcons } from '../../channels/channelIcons.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { useCommunity } from '../../joined/useCommunity.ts';
import { findWorkspaceChannel } from '../../joined/workspaceChannels.ts';
import { followIntoCommunity } from '../../opening/followIntoCommunity.ts';
import type { ChannelType } from '../../records/channelRecord.ts';
import './EventPlace.css';

/** Whose event it is, with the way there and the address that people can pass on. */
export function EventPlace({ event }: { event: CommunityEvent }) {
  const { t } = useTranslation('events');
  const { t: tFeed } = useTranslation('feed');
  const shell = useShell();
  const { id, communityId, channelId, metadata } = event;
  const community = useCommunity(communityId);
  const channel = community && findWorkspaceChannel(community, channelId);
  const address = useLoaded(id, () => publicAddressService.eventAddress(id));
  const { reload } = address;
  useEffect(() => publicAddressService.subscribe(communityId, reload), [communityId, reload]);
  const known = address.data;
  const name = community?.name ?? known?.communityName ?? '';
  const nameWay = (type: ChannelType) => {
    if (metadata.meetingRoomId) return t('detail.openMeeting');
    return type === 'voice' ? t('detail.openRoom') : tFeed('card.openChannel');
  };
  const open = (place?: string) =>
    void followIntoCommunity(shell, { type: 'community', communityId, ...(place && { channelId: place }) });
  return (
    <>
      <ListRow
        className="communities-event-place"
        start={
          community ? (
            <CommunityMark community={community} size={34} />
          ) : (
            <PlaceMark community={{ id: communityId, name }} size={34} />
          )
        }
        title={name || t('detail.openCommunity')}
        detail={name && t('detail.openCommunity')}
        end={<Icon name="chevronRight" size="sm" />}
        onClick={() => open()}
      />
      {channel && (
        <ListRow
          className="communities-event-place"
          start={<Icon name={channelIcons[channel.type]} size={18} />}
          title={channel.name}
          detail={nameWay(channel.type)}
          end={<Icon name="chevronRight" size="sm" />}
          onClick={() => open(channel.id)}
        />
      )}
      {known && <EventPublicAddressCard event={event} address={known} onChanged={reload} />}
    </>
  );
}

const loadDialog = async () => (await import('../../addresses/ChangeAddressDialog.tsx')).ChangeAddressDialog;

interface EventPublicAddressCardProps {
  event: CommunityEvent;
  address: EventPublicAddress;
  onChanged(): void;
}

function EventPublicAddressCard({ event: { id, communityId }, address, onChanged }: EventPublicAddressCardProps) {
  const { t } = useTranslation('common');
  const { dialogs } = useShell();
  const { url, slug, communitySlug, oldSlug: old, oldReservedUntil, canChange, changeAllowed, nextAllowedAt } = address;
  const day = (time: string | null) => (time ? dateTimeService.formatEventDay(time) : '');
  const change = () =>
    dialogs.open(loadDialog, {
      communityId,
      event: { id, communitySlug },
      current: slug,
      renamesRemaining: address.renamesRemaining,
      onChanged,
    });
  return (
    <div className="communities-event-address">
      <Tag>{t('address.eventBadge')}</Tag>
      <span>
        {new URL(url).host}/{communitySlug}/<b>{slug}</b>
      </span>
      <IconButton
        icon="copy"
        label={t('address.copy')}
        size="s"
        onClick={() => void copyWithNotice(url, t('action.copied'))}
      />
      {canChange && (
        <IconButton
          icon="edit"
          label={t('address.change')}
          size="s"
          disabled={!changeAllowed}
          onClick={() => void change()}
        />
      )}
      <small>{t('address.eventHint')}</small>
      {old && <small>{t('address.oldReserved', { old, date: day(oldReservedUntil) })}</small>}
      {canChange && !changeAllowed && nextAllowedAt && (
        <small>{t('address.nextChange', { date: day(nextAllowedAt), count: address.renamesRemaining })}</small>
      )}
    </div>
  );
}
