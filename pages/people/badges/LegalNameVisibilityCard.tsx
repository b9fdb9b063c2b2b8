import { useChoices } from '#core/loading/useChoices.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { legalNameService } from './legalNameService.ts';

/** Lets people whose full name is known to the service show it on their profile. */
export function LegalNameVisibilityCard({ userId }: { userId: string }) {
  const { t } = useTranslation('profile');
  const { t: tCommon } = useTranslation('common');
  const { t: tSettings } = useSettingsTranslation();
  const choices = useChoices<boolean>();
  const visibility = useLoaded(userId, legalNameService.readVisibility);

  async function change(isShown: boolean) {
    const answer = await legalNameService.setVisibility(isShown);
    if (answer.ok) visibility.update(() => isShown);
    else pushFailure(answer.error, 'legalNameWrite');
  }
  return (
    <WhenLoaded loaded={visibility} topic="legalNameRead" retryLabel={tCommon('action.tryAgain')} skeleton={null}>
      {isShown =>
        isShown !== 'none' && (
          <Switch
            label={tSettings('profile.showFullName')}
            hint={t('legalName.help')}
            checked={choices.show(userId, isShown)}
            onChange={next => void choices.choose(userId, next, change(next))}
          />
        )
      }
    </WhenLoaded>
  );
}
