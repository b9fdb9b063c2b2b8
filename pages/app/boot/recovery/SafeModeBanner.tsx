/*
 * Draws a status strip while safe mode is on, and nothing otherwise. The state brings a reason and
 * a list of service names, which the tables here turn into translated texts; in a browser the
 * services it doesn't have are left out. The buttons only pass the press on to the owner. Two
 * translators share the errors catalogue: one takes its keys whole, the other adds the 'desktop.'
 * prefix.
 */
import '#i18n/locales/laterEnglish.ts';
import { isWebRuntime } from '#core/backend/pageRuntime.ts';
import type { SafeModeReason, SafeModeStartupState } from '#core/recovery/safeModeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { type DesktopTextKey, desktopText } from '../desktopText.ts';
import './SafeModeBanner.css';

/**
 * The Record type demands a text for each reason, so adding a reason without one fails the type
 * check.
 */
const reasonTexts: Record<SafeModeReason, DesktopTextKey> = {
  query_flag: 'safeModeFlag',
  manual_flag: 'safeModeManual',
  repeated_startup_crash: 'safeModeCrashes',
  corrupted_local_settings: 'safeModeSettings',
  local_data_migration_failed: 'safeModeMigration',
};

/**
 * The keys are the exact names that arrive in disabledServices, so a name changed there has to
 * change here too. One that isn't listed is shown as it came, untranslated.
 */
const serviceTexts: Readonly<Record<string, DesktopTextKey>> = {
  'Realtime paused': 'realtimePaused',
  'Tray paused': 'trayPaused',
  'Notifications paused': 'notificationsPaused',
  'Updates paused': 'updatesPaused',
  'Remote config skipped': 'remoteConfigSkipped',
  'Voice paused': 'voicePaused',
  'Custom themes disabled': 'themesDisabled',
  'Heavy diagnostics paused': 'diagnosticsPaused',
};

/** A browser has neither, so there is nothing to pause. */
const desktopServices = ['Tray paused', 'Updates paused'];

interface SafeModeBannerProps {
  /**
   * An active state may come without a reason; the banner then falls back to the 'safeModePaused'
   * text.
   */
  state: SafeModeStartupState;
  onResetSettings: () => void;
  onClearCache: () => void;
  onExportLogs: () => void;
  onRestartNormally: () => void;
}

/** Says while safe mode is on why it is, what rests meanwhile, and how to leave it. */
export function SafeModeBanner(props: SafeModeBannerProps) {
  const { state, onResetSettings, onClearCache, onExportLogs, onRestartNormally } = props;
  const { t: tErrors, locale } = useTranslation('errors');
  const t = desktopText(locale);
  // Stands below the translation hook, because React needs the same hooks to run on each render,
  // active or not.
  if (!state.active) return null;
  // In a browser 'Tray paused' and 'Voice paused' shrink to 'Voice paused'; elsewhere the list
  // stays whole.
  const services = state.disabledServices.filter(name => !isWebRuntime() || !desktopServices.includes(name));
  return (
    <div role="status" className="app-safe-mode">
      <Icon name="shieldCheck" filled />
      <div className="app-safe-mode-text">
        <strong>{tErrors('recovery.safeMode')}</strong>
        <p>
          {t(state.reason ? reasonTexts[state.reason] : 'safeModePaused')} {t('safeModeRunning')}
        </p>
        <small>{services.map(name => (serviceTexts[name] ? t(serviceTexts[name]) : name)).join(' | ')}</small>
      </div>
      <div className="app-safe-mode-actions">
        <Button kind="quiet" size="s" onClick={onResetSettings}>
          {tErrors('recovery.resetSettings')}
        </Button>
        <Button kind="quiet" size="s" onClick={onClearCache}>
          {t('clearCache')}
        </Button>
        <Button kind="quiet" size="s" onClick={onExportLogs}>
          {tErrors('recovery.exportLogs')}
        </Button>
        <Button size="s" onClick={onRestartNormally}>
          {t('restartNormally')}
        </Button>
      </div>
    </div>
  );
}
