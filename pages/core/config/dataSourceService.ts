/*
 * Tells which backend the pages use and whether they may start with it. describeDataSource finds
 * the mode and one reason against it, and checkReadiness builds on that to collect the issues that
 * forbid a start. The service hands out a status worked out once, when the module loads, while
 * getConfiguration checks anew on each call.
 */
import { type AppConfiguration, appConfiguration } from './appConfiguration.ts';
import { type DataSourceMode, validateBackendConfiguration } from './dataSourceSelection.ts';

export interface DataSourceStatus {
  mode: DataSourceMode;
  label: 'Mock' | 'Supabase';
  isMock: boolean;
  isSupabase: boolean;
  /** False exactly when there is a reason why the source can't be used. */
  configured: boolean;
  explicit: boolean;
  reason?: string;
}

export interface ConfigurationReadiness {
  readonly ready: boolean;
  readonly dataSource: DataSourceMode;
  readonly environment: string;
  readonly releaseChannel: string;
  readonly issues: readonly ConfigurationIssue[];
}

export interface ConfigurationIssue {
  readonly code: 'DATA_SOURCE_NOT_EXPLICIT' | 'PRODUCTION_MOCK_FORBIDDEN' | 'SUPABASE_CONFIGURATION_INVALID';
  readonly message: string;
}

/** Every request asks for it, and the configuration never changes. */
const status: DataSourceStatus = Object.freeze(describeDataSource(appConfiguration));

export const dataSourceService = {
  getMode: (): DataSourceMode => appConfiguration.dataSource,
  getStatus: (): DataSourceStatus => status,
  getSupabaseConfig: (): AppConfiguration['supabase'] => appConfiguration.supabase,
};

/** These pages show the demo: its backend came with them, and holds no longer than a sitting. */
export const isDemoDataSource = appConfiguration.dataSource === 'mock';

/** Whether the page may start at all, and if not, why. */
export const getConfiguration = (): ConfigurationReadiness => checkReadiness(appConfiguration);

export function describeDataSource(configuration: AppConfiguration): DataSourceStatus {
  const { dataSource: mode, dataSourceExplicit: explicit, dataSourceConfigurationError, supabase } = configuration;
  const isMock = mode === 'mock';
  // False and null both mean no fault. The demo is not asked for an address or key, only for
  // having been chosen explicitly.
  const fault = isMock
    ? !explicit && 'VITE_DATA_SOURCE=mock must be selected explicitly.'
    : validateBackendConfiguration(supabase);
  // An error from selecting the source goes before a fault in the address or key, so the reader
  // learns first why the request was refused.
  const reason = dataSourceConfigurationError ?? fault;
  return {
    mode,
    label: isMock ? 'Mock' : 'Supabase',
    isMock,
    isSupabase: !isMock,
    configured: !reason,
    explicit,
    ...(reason && { reason }),
  };
}

export function checkReadiness(configuration: AppConfiguration): ConfigurationReadiness {
  const { environment, releaseChannel } = configuration;
  const status = describeDataSource(configuration);
  // Issues are gathered instead of stopping at the first. An explicit mock on "stable" gets one,
  // PRODUCTION_MOCK_FORBIDDEN.
  const issues: ConfigurationIssue[] = [];
  if (!status.explicit) {
    issues.push({
      code: 'DATA_SOURCE_NOT_EXPLICIT',
      message:
        'Select an explicit Corvela data source before startup. Development may use mock; V1 production requires Supabase.',
    });
  }
  if ((environment === 'production' || releaseChannel === 'stable') && !status.isSupabase) {
    issues.push({
      code: 'PRODUCTION_MOCK_FORBIDDEN',
      message: 'Corvela V1 stable cannot start with mock data. Configure the approved Supabase production project.',
    });
  }
  // A refused request for mock arrives as "supabase", not explicit and with an error. It therefore
  // gets two issues: DATA_SOURCE_NOT_EXPLICIT and this one, with the refusal as its message.
  if (status.isSupabase && !status.configured) {
    issues.push({
      code: 'SUPABASE_CONFIGURATION_INVALID',
      message: status.reason ?? 'Supabase public renderer configuration is missing or invalid.',
    });
  }
  return Object.freeze({
    ready: !issues.length,
    dataSource: status.mode,
    environment,
    releaseChannel,
    issues: Object.freeze(issues),
  });
}
