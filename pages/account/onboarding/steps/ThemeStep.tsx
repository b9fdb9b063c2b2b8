import { appearanceControls } from '#core/settings/appearanceControls.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { currentTheme } from '#shell/chrome/currentTheme.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { ThemePicture } from '#ui/choices/ThemePicture.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';

/** Whoever presses nothing keeps following the system. */
export function ThemeStep() {
  const { t } = useTranslation('common');
  return (
    <>
      <StepHeading
        eyebrow={t('onboarding.theme.eyebrow')}
        title={t('onboarding.theme.title')}
        text={t('onboarding.theme.body')}
      />
      <ChoiceCards
        className="account-onboarding-themes"
        label={t('onboarding.theme.aria')}
        value={useStoreValue(currentTheme)}
        onChange={appearanceControls.setTheme}
        picture={({ value }) => <ThemePicture mode={value} />}
        options={[
          { value: 'light', icon: 'sun', label: t('onboarding.theme.light'), hint: t('onboarding.theme.lightBody') },
          { value: 'dark', icon: 'moon', label: t('onboarding.theme.dark'), hint: t('onboarding.theme.darkBody') },
        ]}
      />
    </>
  );
}
