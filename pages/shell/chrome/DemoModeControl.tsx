import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { useShell } from '../kernel/ShellProvider.tsx';
import { slot } from '../kernel/slot.ts';
import './DemoModeControl.css';

/** For whoever keeps demo data longer than the page lives: takes it back to how it was. */
const demoResets = slot<() => void>('demoResets');

const sampleBusiness = { businessSlug: 'kiln-and-clay', productSlug: null, variantId: null, countryCode: null };

/** Leads to what the demo shows beside the product itself, and begins it afresh. */
export function DemoModeControl() {
  const { t } = useTranslation('common');
  const { navigation, features } = useShell();
  function reset() {
    for (const takeBack of features.entriesOf(demoResets)) takeBack();
    location.reload();
  }
  return (
    <fieldset className="shell-banner shell-demo" aria-label={t('demoTools.controls')}>
      <small>{t('demoTools.mode')}</small>
      <Button size="s" onClick={() => void navigation.open({ view: 'businessProfile', target: sampleBusiness })}>
        {t('demoTools.openBusiness')}
      </Button>
      <Button size="s" onClick={() => void navigation.open('demoRootPanel')}>
        {t('demoTools.openRoot')}
      </Button>
      <Button size="s" onClick={reset}>
        {t('demoTools.reset')}
      </Button>
    </fieldset>
  );
}
