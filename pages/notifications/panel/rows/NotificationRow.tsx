import { memo } from 'react';
import { EmojiText } from '#chat/emoji/EmojiText.tsx';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson, openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { callPerson } from '#voice/calls/callPerson.ts';
import { formatLocalNotificationCopy } from '../../inbox/localNotificationCopy.ts';
import { kindOf } from '../../inbox/noticeKinds.ts';
import { notificationCenter } from '../../inbox/notificationCenter.ts';
import type { NotificationItem } from '../../inbox/notificationItem.ts';
import { openNotification } from '../../opening/openNotification.ts';
import { describeNotification, iconOf } from './notificationRows.ts';

interface NotificationRowProps {
  item: NotificationItem;
  /** Absent unless it is a friend request that still waits. */
  onAnswer?: ((answer: 'accept' | 'decline') => void) | undefined;
  isAnswering?: boolean;
}

/** Of a long list only what changes is drawn again. */
export const NotificationRow = memo(({ item, onAnswer, isAnswering = false }: NotificationRowProps) => {
  const { t, locale } = useTranslation('feed');
  const { t: tNotifications } = useTranslation('notifications');
  const { t: tMessaging } = useTranslation('messaging');
  const { t: tVoice } = useTranslation('voice');
  const shell = useShell();
  const center = shell.use(notificationCenter);
  const copy = item.localCopy && formatLocalNotificationCopy(shell.features, item.localCopy, locale);
  const { title, excerpt, context } = describeNotification(item, copy, locale);
  const { communityId } = item.context;
  const { localCopy } = item;
  const kind = kindOf(shell.features, localCopy);
  const isFromSomebody = item.category !== 'system' || (localCopy && kind?.isFromSomebody?.(localCopy));
  const actorId = isFromSomebody ? item.actorId : undefined;
  const actor = (actorId && findPerson(shell, actorId)) || item.actor;
  const { conversationId: missedIn, isVideo = false } = localCopy?.kind === 'missedCall' ? localCopy : {};
  // Titles begin with a name.
  const name = actor ? actor.displayName : title.split(' ').slice(0, 2).join(' ');
  const icon = kind?.icon ?? iconOf(item);
  /** Also what can't be opened any more has been seen. */
  function open() {
    center.markRead(item.id);
    void openNotification(shell, item);
  }
  const mark = (
    <span className="notifications-inbox-kind">
      <Icon name={icon} size={11} />
    </span>
  );
  return (
    <article
      className="notifications-inbox-entry"
      data-category={item.category}
      data-unread={!item.readAt}
      aria-label={title}
    >
      {actorId ? (
        <button
          type="button"
          aria-label={tMessaging('header.openProfile', { name })}
          onClick={() => void openProfile(shell, actorId, actor)}
        >
          <MemberAvatar
            member={actor || null}
            userId={actorId}
            displayName={name}
            fallbackUrl={item.actor?.avatarUrl}
            size={40}
            imageAlt=""
          >
            {mark}
          </MemberAvatar>
        </button>
      ) : (
        <span className="notifications-inbox-mark">
          <Icon name={icon} />
        </span>
      )}
      <div>
        <button type="button" onClick={open}>
          <strong>
            <EmojiText text={title} communityId={communityId} />
          </strong>
          {excerpt && <span>{emphasizeNames(excerpt, communityId)}</span>}
          <small>
            {context && `${context} · `}
            {dateTimeService.formatNotificationTimestamp(item.createdAt)}
          </small>
        </button>
        {onAnswer && (
          <p>
            <Button size="s" kind="soft" disabled={isAnswering} onClick={() => onAnswer('accept')}>
              {tNotifications('desktop.accept')}
            </Button>
            <Button size="s" disabled={isAnswering} onClick={() => onAnswer('decline')}>
              {tNotifications('desktop.decline')}
            </Button>
          </p>
        )}
        {missedIn && actorId && !item.readAt && (
          <p>
            <Button
              size="s"
              kind="soft"
              icon={isVideo ? 'camera' : 'phone'}
              onClick={() => {
                void shell.use(callPerson)(missedIn, actorId, isVideo ? 'video' : 'voice');
                open();
              }}
            >
              {tVoice('call.callBackNamed', { name })}
            </Button>
          </p>
        )}
      </div>
      <IconButton
        icon="trash"
        size="s"
        label={t('notif.remove')}
        className="notifications-inbox-remove"
        onClick={() => center.delete(item.id)}
      />
      {!item.readAt && (
        <button
          type="button"
          className="notifications-inbox-unread"
          aria-label={t('notif.markRead')}
          data-tooltip={t('notif.markRead')}
          onClick={() => center.markRead(item.id)}
        />
      )}
    </article>
  );
});

const username = /(@[\p{L}\p{N}][\p{L}\p{N}._]{0,40})/u;

/** Every second part is a username. */
const emphasizeNames = (text: string, communityId?: string) =>
  text.split(username).map((part, at) =>
    // biome-ignore lint/suspicious/noArrayIndexKey: the parts never move
    at % 2 ? <b key={at}>{part}</b> : <EmojiText key={at} text={part} communityId={communityId} />,
  );
