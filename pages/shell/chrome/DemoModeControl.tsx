import { demoReset } from '#core/config/demoReset.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { useShell, useShellValue } from '../kernel/ShellProvider.tsx';
import type { ViewName } from '../navigation/places.ts';
import './DemoModeControl.css';

const sampleBusiness = { businessSlug: 'atolye-isik', productSlug: null, variantId: null, countryCode: null };

const notices: Partial<Record<ViewName, 'demoTools.businessNotice' | 'demoTools.rootNotice'>> = {
  businessProfile: 'demoTools.businessNotice',
  rootPanel: 'demoTools.rootNotice',
};

/** Leads to what few people see in the product, says there that it is made up, and begins the demo afresh. */
export function DemoModeControl() {
  const { t } = useTranslation('common');
  const { t: navigationText } = useTranslation('navigation');
  const { navigation, features } = useShell();
  const view = useShellValue(
    shell => shell.navigation,
    place => place.view,
  );
  const notice = notices[view];
  if (!notice && features.views.get(view)?.isPanel) return null;
  return (
    <fieldset className="shell-banner shell-demo" aria-label={t('demoTools.controls')}>
      <strong>{t('demoTools.mode')}</strong>
      {notice ? (
        <>
          <span>{t(notice)}</span>
          <Button size="s" onClick={() => void navigation.open('mentionFeed')}>
            {navigationText('notFound.home')}
          </Button>
        </>
      ) : (
        <>
          <Button size="s" onClick={() => void navigation.open({ view: 'businessProfile', target: sampleBusiness })}>
            {t('demoTools.openBusiness')}
          </Button>
          <Button size="s" onClick={() => void navigation.open('rootPanel')}>
            {t('demoTools.openRoot')}
          </Button>
          <Button size="s" onClick={() => dispatchEvent(new Event(demoReset))}>
            {t('demoTools.reset')}
          </Button>
        </>
      )}
    </fieldset>
  );
}
