import { useState } from 'react';
import { useHasLeft } from '#core/loading/useHasLeft.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button, type ButtonProps } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import type { EventAnswer } from './sharedEventSummary.ts';
import './AttendButton.css';

const states: Partial<Record<EventAnswer, 'goingDone' | 'waitlisted' | 'pending'>> = {
  going: 'goingDone',
  waitlisted: 'waitlisted',
  pending_approval: 'pending',
};

interface AttendButtonProps extends Pick<ButtonProps, 'size'> {
  answer: EventAnswer | undefined;
  hasIcon: boolean;
  /** Raises when the answer wasn't recorded. Without it nobody is asked. */
  onAttend: (() => Promise<unknown>) | undefined;
}

/** Offers to come. Once somebody has said so it is no button any more, but their answer. */
export function AttendButton({ answer, hasIcon, size, onAttend }: AttendButtonProps) {
  const { t } = useTranslation('feed');
  const [hasFailed, setFailed] = useState(false);
  const hasLeft = useHasLeft();
  const state = states[answer ?? 'not_going'];
  if (state) {
    return (
      <b className="community-event-answer" data-state={state}>
        {hasIcon && state === 'goingDone' && <Icon name="check" size={16} />}
        {t(`event.card.${state}`)}
      </b>
    );
  }
  if (!onAttend) return null;
  async function attend(say: NonNullable<typeof onAttend>) {
    setFailed(false);
    await say().catch(() => {
      setFailed(true);
      // Whoever has gone on would count on their place.
      if (hasLeft()) pushToast(t('event.card.rsvpFailed'), 'error');
    });
  }
  return (
    <>
      <Button size={size} kind="soft" onClick={() => attend(onAttend)}>
        {t('event.card.going')}
      </Button>
      {hasFailed && <small role="alert">{t('event.card.rsvpFailed')}</small>}
    </>
  );
}
