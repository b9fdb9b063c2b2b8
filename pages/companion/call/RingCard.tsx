import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { Calling } from './calling.ts';
import './RingCard.css';

interface RingCardProps {
  ring: NonNullable<Calling['ring']>;
  onAnswer(answer: 'accept' | 'decline'): void;
}

/** Somebody rings: who it is, and the two answers. */
export function RingCard({ ring, onAnswer }: RingCardProps) {
  const { t } = useTranslation('voice');
  const { t: tNotifications } = useTranslation('notifications');
  const { userId, name: displayName, isVideo } = ring;
  return (
    <section
      className="companion-ring"
      aria-label={t('notice.calling', { name: displayName })}
      data-tooltip={displayName}
    >
      <MemberAvatar member={{ userId, displayName }} size={36} imageAlt="" />
      <div>
        <strong>{displayName}</strong>
        <small>{t(isVideo ? 'call.incomingVideo' : 'call.incoming')}</small>
      </div>
      <IconButton icon="phoneOff" label={tNotifications('desktop.decline')} onClick={() => onAnswer('decline')} />
      <IconButton
        className="companion-ring-accept"
        filled
        icon={isVideo ? 'camera' : 'phone'}
        label={t('call.answer')}
        onClick={() => onAnswer('accept')}
      />
    </section>
  );
}
