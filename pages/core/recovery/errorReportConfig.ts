import type { BuildSettings } from '../config/readBuildSettings.ts';

export interface ErrorReportConfig {
  dsn: string;
  environment: string;
  release: string;
}

/** Reports go to the service's European region only, and carry nothing but a public key. */
const dsnForm = /^https:\/\/[A-Za-z\d]+@o\d+\.ingest\.de\.sentry\.io\/[1-9]\d*$/;
const releaseForm = /^zuvan@\d+\.\d+\.\d+(-[a-z\d.-]+)?$/;

/** Null for a build that never sends error reports, which is every build that doesn't say everything right. */
export function validateErrorReportConfig(settings: BuildSettings): ErrorReportConfig | null {
  const {
    VITE_ERROR_REPORTS: enabled,
    VITE_ERROR_REPORTS_DSN: dsn,
    VITE_ERROR_REPORTS_ENVIRONMENT: environment,
    VITE_ERROR_REPORTS_RELEASE: release,
  } = settings;
  const isValid =
    enabled === 'true' &&
    dsnForm.test(dsn) &&
    releaseForm.test(release) &&
    ['test', 'staging', 'production'].includes(environment);
  return isValid ? { dsn, environment, release } : null;
}
