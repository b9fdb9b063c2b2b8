/*
 * Lets a person type another address for a community, or for one of its events when `event` is
 * given. The typed text goes to `usePublicSlugAvailability`, whose normalized slug and state steer
 * both the field and the dialog. Submitting sends that slug through `publicAddressService`, or
 * repeats the availability check when it got no answer.
 */
import { useState } from 'react';
import { serverClock } from '#core/backend/serverClock.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { FormDialog } from '#shell/notices/FormDialog.tsx';
import { PublicSlugField } from './PublicSlugField.tsx';
import { publicAddressService } from './publicAddressService.ts';
import { usePublicSlugAvailability } from './usePublicSlugAvailability.ts';

interface ChangeAddressDialogProps {
  communityId: string;
  /** Its address is the one to change, within that of the community. */
  event?: { readonly id: string; readonly communitySlug: string };
  current: string;
  /** How often it can be another one this year. */
  renamesRemaining: number;
  onChanged(): void;
  onClose(): void;
}

export function ChangeAddressDialog(props: ChangeAddressDialogProps) {
  const { communityId, event, current, renamesRemaining, onChanged, onClose } = props;
  const { t } = useTranslation('common');
  const [text, setText] = useState('');
  const { slug, state, askAgain } = usePublicSlugAvailability(text, event && communityId);
  // A blank field has the state UNKNOWN as well, so the text is looked at first. Otherwise an
  // untouched dialog would count as complete.
  const isUnanswered = text.trim() !== '' && (state === 'UNKNOWN' || state === 'RATE_LIMITED');

  async function change() {
    // While the check is unanswered, the same button only asks again. Nothing is changed, and no
    // result is handed to the dialog.
    if (isUnanswered) {
      askAgain();
      return undefined;
    }
    const answer = await (event
      ? publicAddressService.changeEvent(event.id, slug)
      : publicAddressService.changeCommunity(communityId, slug));
    // `onChanged` runs after a success alone. A slug taken in the meantime is checked again, so
    // that the field stops calling it free; the failure is still returned.
    if (answer.ok) onChanged();
    // It was free when the person chose it.
    else if (answer.error.code === 'SLUG_TAKEN') askAgain();
    return answer;
  }
  const now = dateTimeService.formatRelativeTime(new Date(serverClock.now()));
  return (
    <FormDialog
      title={t('address.change')}
      verb={t('address.change')}
      cancelVerb={t('handleUi.later')}
      isComplete={state === 'AVAILABLE' || isUnanswered}
      onSubmit={change}
      onClose={onClose}
    >
      <PublicSlugField
        value={text}
        state={state}
        hint={`${t('address.changeMeta')} · ${t('address.nextChange', { date: now, count: renamesRemaining })}`}
        communitySlug={event?.communitySlug}
        onChange={setText}
      />
      {state === 'AVAILABLE' && <p>{t('address.confirm', { old: current, next: slug })}</p>}
    </FormDialog>
  );
}
