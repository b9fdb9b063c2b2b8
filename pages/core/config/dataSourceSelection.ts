import { isLoopback } from '#contract/links/loopback.ts';
import { isPublicBackendKey } from '#contract/publicBackendKey.ts';
import type { ReleaseChannel } from './clientVersion.ts';

/** "supabase" is the hosted backend, "mock" the demo with a backend of its own. */
export type DataSourceMode = 'supabase' | 'mock';

export interface DataSourceSelection {
  readonly dataSource: DataSourceMode;
  readonly dataSourceExplicit: boolean;
  readonly dataSourceConfigurationError?: string;
}

/** Demo data never appears on its own: a refused request for it leaves the hosted backend and a reason. */
export function resolveDataSourceSelection(
  requested: string | undefined,
  settings: { environment: string; demoMode: boolean; releaseChannel: ReleaseChannel },
): DataSourceSelection {
  const word = (requested ?? 'supabase').trim().toLowerCase();
  if (word === 'supabase') return { dataSource: 'supabase', dataSourceExplicit: true };
  const mayUseDemo =
    settings.environment === 'demo' && settings.demoMode && settings.releaseChannel !== 'stable' && word === 'mock';
  if (mayUseDemo) return { dataSource: 'mock', dataSourceExplicit: true };
  return {
    dataSource: 'supabase',
    dataSourceExplicit: false,
    dataSourceConfigurationError:
      word === 'mock'
        ? 'Mock data source is disabled. Set VITE_DATA_SOURCE=supabase.'
        : 'VITE_DATA_SOURCE must explicitly be supabase. Mock fallback is disabled.',
  };
}

export type BackendFault = NonNullable<ReturnType<typeof validateBackendConfiguration>>;

/** Why the pages may not use this backend; null when they may. */
export function validateBackendConfiguration({ url, anonKey }: { url: string; anonKey: string }) {
  if (!url) return 'Missing VITE_SUPABASE_URL.';
  if (!anonKey) return 'Missing VITE_SUPABASE_ANON_KEY.';
  if (!URL.canParse(url)) return 'VITE_SUPABASE_URL is not a valid URL.';
  const address = new URL(url);
  if (address.protocol !== 'https:' && !isLoopback(address))
    return 'VITE_SUPABASE_URL must use HTTPS, except for local Supabase.';
  if (address.username || address.password) return 'VITE_SUPABASE_URL must not contain credentials.';
  if (!isPublicBackendKey(anonKey)) {
    return 'VITE_SUPABASE_ANON_KEY must be an anon or publishable key, never a service-role secret.';
  }
  return null;
}
