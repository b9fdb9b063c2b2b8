/*
 * Draws a miniature of the application that follows the settings for its look while people change
 * them. It reads the appearance and accessibility groups from settingsService and hands them to
 * Miniature as data attributes, so nothing here computes a style. The places, the message and the
 * button inside are fixed samples with translated words.
 */
import { settingsService } from '#core/settings/settingsService.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { cast } from '../../setup/cast.ts';
import { Portrait } from '../../setup/Portrait.tsx';
import { Miniature } from '../welcome/Miniature.tsx';
import { Said } from '../welcome/Said.tsx';

/** The theme is that of the document; everything else it shows by the same attributes as the document does. */
export function LookView() {
  const { t } = useTranslation('firstLaunch');
  const { appearanceSettings, accessibilitySettings } = useStoreValue(settingsService);
  const { textSize, interfaceScale, highContrast, focusRingStrong } = accessibilitySettings;
  // The button is there to be looked at: it has no onClick, and tabIndex -1 keeps it out of the
  // tab order, so that people moving by keyboard don't stop on something that does nothing.
  return (
    <div className="account-first-launch-scene">
      <Miniature
        label={t('appearance.livePreview')}
        title="Corvela"
        data-density={appearanceSettings.density}
        data-text-size={textSize}
        data-interface-scale={interfaceScale}
        data-high-contrast={highContrast}
        data-focus-ring-strong={focusRingStrong}
        places={[
          { icon: 'home', name: t('appearance.preview.nav'), isOpen: true },
          { icon: 'chatCircle', name: t('appearance.preview.direct') },
        ]}
      >
        <p className="account-miniature-place">
          <Portrait of={cast.mira} size={34} />
          <span>
            <b>{t('appearance.preview.channel')}</b>
            <small>{t('appearance.preview.subtitle')}</small>
          </span>
        </p>
        <Said by={cast.emre}>{t('appearance.preview.message')}</Said>
        <Button kind="primary" tabIndex={-1}>
          {t('appearance.preview.action')}
        </Button>
      </Miniature>
    </div>
  );
}
