import type { BackendFault } from '#core/config/dataSourceSelection.ts';
import type { ConfigurationIssue, ConfigurationReadiness } from '#core/config/dataSourceService.ts';
import { useLocale } from '#i18n/translation/useTranslation.ts';
import { Button } from '#ui/controls/Button.tsx';
import { StartupCard } from './card/StartupCard.tsx';
import { type DesktopTextKey, desktopText } from './desktopText.ts';
import './ProductionConfigurationScreen.css';

const codeTexts: Record<ConfigurationIssue['code'], DesktopTextKey> = {
  DATA_SOURCE_NOT_EXPLICIT: 'explicitSource',
  PRODUCTION_MOCK_FORBIDDEN: 'mockForbidden',
  SUPABASE_CONFIGURATION_INVALID: 'supabaseInvalid',
};

const faultTexts: Record<BackendFault, DesktopTextKey> = {
  'Missing VITE_SUPABASE_URL.': 'supabaseUrlMissing',
  'Missing VITE_SUPABASE_ANON_KEY.': 'supabaseKeyMissing',
  'VITE_SUPABASE_URL is not a valid URL.': 'supabaseUrlInvalid',
  'VITE_SUPABASE_URL must use HTTPS, except for local Supabase.': 'supabaseNeedsHttps',
  'VITE_SUPABASE_URL must not contain credentials.': 'supabaseUrlCredentials',
  'VITE_SUPABASE_ANON_KEY must be an anon or publishable key, never a service-role secret.': 'supabaseKeyInvalid',
};

const textKeyOf = ({ code, message }: ConfigurationIssue): DesktopTextKey =>
  message in faultTexts ? faultTexts[message as BackendFault] : codeTexts[code];

/** Where a page ends that was built without the settings it needs. */
export function ProductionConfigurationScreen({ configuration }: { configuration: ConfigurationReadiness }) {
  const t = desktopText(useLocale());
  const { dataSource, environment, releaseChannel, issues } = configuration;
  return (
    <StartupCard icon="lock" eyebrow={t('productionLabel')} title={t('productionHeading')}>
      <p>{t('productionBody')}</p>
      <p>
        <strong>{t(dataSource === 'supabase' ? 'supabaseNotReady' : 'dataSourceForbidden')}</strong>{' '}
        {t('productionGuidance')}
      </p>
      <ul className="app-configuration-issues">
        {issues.map(issue => (
          <li key={issue.code}>
            <strong>{issue.code}</strong>
            {t(textKeyOf(issue))}
          </li>
        ))}
      </ul>
      <p className="app-startup-note">
        {t('productionMeta', { environment, channel: releaseChannel, source: dataSource })}
      </p>
      <div className="app-startup-actions">
        <Button kind="primary" size="l" onClick={() => location.reload()}>
          {t('retryStartup')}
        </Button>
      </div>
    </StartupCard>
  );
}
