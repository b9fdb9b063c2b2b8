import { appearanceControls } from '#core/settings/appearanceControls.ts';
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ChoiceCards } from '#ui/choices/ChoiceCards.tsx';
import { ThemePicture } from '#ui/choices/ThemePicture.tsx';
import { StepHeading } from '../../setup/StepHeading.tsx';

export function OnboardingThemeStep() {
  const { t } = useTranslation('common');
  const { t: tSetup } = useTranslation('firstLaunch');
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
        value={useStoreValue(settingsService, ({ appearanceSettings }) => appearanceSettings.themeMode)}
        onChange={appearanceControls.setTheme}
        picture={({ value }) => <ThemePicture mode={value} />}
        options={[
          { value: 'system', icon: 'desktop', label: tSetup('theme.system'), hint: tSetup('appearance.followSystem') },
          { value: 'light', icon: 'sun', label: t('onboarding.theme.light'), hint: t('onboarding.theme.lightBody') },
          { value: 'dark', icon: 'moon', label: t('onboarding.theme.dark'), hint: t('onboarding.theme.darkBody') },
        ]}
      />
    </>
  );
}
