import { bridge } from '../../bridge/bridge.ts';
import type { AppConfiguration } from '../../config/appConfiguration.ts';
import { describeDataSource } from '../../config/dataSourceService.ts';
import type { DiagnosticsSnapshot } from '../diagnosticsService.ts';

export function describeApp(configuration: AppConfiguration): DiagnosticsSnapshot['app'] {
  const { name, identifier, version, environment, releaseChannel, runtimeTarget, dataSource, build } = configuration;
  return {
    name,
    identifier,
    version,
    environment,
    releaseChannel,
    runtimeTarget,
    dataSource,
    buildDate: build.date,
    commitShort: build.commitShort,
  };
}

/** Also runs where there is no window, and where the page failed early. */
export function describeRuntime(): DiagnosticsSnapshot['runtime'] {
  const { userAgent, platform, language, onLine }: Partial<Navigator> = globalThis.navigator ?? {};
  const { innerWidth, innerHeight } = globalThis;
  return {
    userAgent: userAgent || 'unknown',
    platform: platform || 'unknown',
    shellVersion: bridge()?.getRuntimeInfo?.().versions.shell ?? null,
    language: language || 'en',
    online: onLine ?? true,
    window: {
      width: innerWidth ?? null,
      height: innerHeight ?? null,
      focused: globalThis.document?.hasFocus() ?? false,
    },
  };
}

export function describeServices(configuration: AppConfiguration) {
  const { isMock, configured } = describeDataSource(configuration);
  return {
    supabaseStatus: isMock ? 'mock' : configured ? 'configured' : 'not_configured',
    supabaseHost: URL.parse(configuration.supabase.url)?.host || null,
    liveKitStatus: configuration.liveKit.url ? 'configured' : 'not_configured',
  } as const;
}
