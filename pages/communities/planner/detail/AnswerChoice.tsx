import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import type { EventAnswer } from '../../events/sharedEventSummary.ts';
import './AnswerChoice.css';

const choices = ['going', 'interested', 'maybe', 'not_going'] as const;

interface AnswerChoiceProps {
  answer: EventAnswer | undefined;
  onAnswer(answer: EventAnswer): void;
}

/** One press says whether the person comes. Whoever has to wait for a place reads that below. */
export function AnswerChoice({ answer, onAnswer }: AnswerChoiceProps) {
  const { t } = useTranslation('events');
  const { t: tFeed } = useTranslation('feed');
  const isWaiting = answer === 'waitlisted' || answer === 'pending_approval';
  const chosen = isWaiting || answer === 'attended' ? 'going' : answer === 'declined' ? 'not_going' : answer;
  return (
    <div className="communities-event-answer">
      <span>{t('detail.yourRsvp')}</span>
      <fieldset aria-label={t('detail.rsvpAria')}>
        {choices.map(choice => (
          <button key={choice} type="button" aria-pressed={choice === chosen} onClick={() => onAnswer(choice)}>
            {choice === chosen && <Icon name={isWaiting ? 'clock' : 'checkCircle'} size={15} filled />}
            {t(`rsvp.${choice}`)}
          </button>
        ))}
      </fieldset>
      {isWaiting && (
        <small role="status">{tFeed(answer === 'waitlisted' ? 'event.card.waitlisted' : 'event.card.pending')}</small>
      )}
    </div>
  );
}
