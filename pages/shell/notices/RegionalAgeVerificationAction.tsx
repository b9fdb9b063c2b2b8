import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Notice } from '#ui/notices/Notice.tsx';
import { accountCenterAction } from './accountCenterAction.ts';

/** For whoever is refused until their age and region are checked: leads them to the check. */
export function RegionalAgeVerificationAction() {
  const { t } = useTranslation('legal');
  return (
    <Notice tone="danger" icon="warning" action={accountCenterAction()}>
      {t('age.featureRequired')}
    </Notice>
  );
}
