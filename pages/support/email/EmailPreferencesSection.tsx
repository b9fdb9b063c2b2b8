/*
 * Shows a switch for each kind of mail that can be chosen, and a button that ends the commercial
 * ones together. The loaded preferences are the base, and `choices` lays over them what was picked
 * but isn't settled yet. Switches and button both pass their running call to `store`, which takes
 * over the answer or, after a failure, reads everything again. The button waits until no change is
 * open, while the switches stay usable throughout.
 */
import { useState } from 'react';
import { PersonalDataNotice } from '#account/legal/PersonalDataNotice.tsx';
import { useChoices } from '#core/loading/useChoices.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import type { ServiceResult } from '#core/values/serviceResult.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { type EmailPreferences, emailCategories, emailPreferences } from './emailPreferences.ts';

/** What is worth a mail to the person. */
export function EmailPreferencesSection() {
  const { t } = useSettingsTranslation();
  const { userId } = useShell();
  const loaded = useLoaded(userId, () => emailPreferences.getPreferences(userId));
  const choices = useChoices<boolean>();
  /** How many of them aren't answered yet. */
  const [open, setOpen] = useState(0);

  // The call has already begun when it gets here. A refusal is handled inside, so the returned
  // promise says when a change is settled, not whether it worked.
  async function store(change: Promise<ServiceResult<EmailPreferences>>): Promise<void> {
    // A count is needed because changes overlap: two quick clicks make it 2, the first answer 1,
    // and only the second frees the button. Updating from the last value keeps overlapping calls
    // from overwriting each other's count.
    setOpen(last => last + 1);
    const answer = await change;
    setOpen(last => last - 1);
    if (answer.ok) {
      // The answer holds all categories, so it replaces the loaded values whole, and does so
      // before the promise given to `choose` settles.
      loaded.update(() => answer.data);
      pushToast(t('email.saved'), 'success');
    } else {
      pushFailure(answer.error);
      // After a failure it is open what the server holds, for instance if only the answer was
      // lost.
      loaded.reload();
    }
  }

  return (
    <section id="notifications-email" aria-labelledby="email-preferences-title">
      <h3 id="email-preferences-title">{t('email.title')}</h3>
      <p>{t('email.subtitle')}</p>
      <WhenLoaded loaded={loaded} skeleton={<Skeleton rows={6} />}>
        {preferences => (
          <>
            <Switch
              label={t('email.row.required_account_security.title')}
              hint={t('email.row.required_account_security.detail')}
              disabled
              checked
              onChange={() => {}}
            />
            {emailCategories.map(category => (
              <Switch
                key={category}
                label={t(`email.row.${category}.title`)}
                hint={t(`email.row.${category}.detail`)}
                checked={choices.show(category, preferences[category])}
                onChange={isWanted => {
                  const answered = store(emailPreferences.updatePreferences(userId, category, isWanted));
                  // `choose` gets the promise of `store` and not that of the bare call, so a
                  // choice counts as settled only after the answer has been dealt with.
                  void choices.choose(category, isWanted, answered);
                }}
              />
            ))}
            <div className="settings-actions">
              <Button disabled={open > 0} onClick={() => store(emailPreferences.rejectAllCommercial(userId))}>
                {t('email.cancelOptional')}
              </Button>
            </div>
          </>
        )}
      </WhenLoaded>
      <PersonalDataNotice context="newsletter" />
    </section>
  );
}
