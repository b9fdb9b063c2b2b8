import { isLoopback } from '#contract/links/loopback.ts';
import { type AppConfiguration, appConfiguration } from '#core/config/appConfiguration.ts';

type Setting = Pick<AppConfiguration, 'dataSource' | 'environment' | 'releaseChannel' | 'serviceDomain'> & {
  readonly supabase: Pick<AppConfiguration['supabase'], 'url'>;
};

/** Clips are being tried: they exist on a developer's machine, and on the beta channel with the service's own backends. */
export const clipsAvailable = (configuration: Setting = appConfiguration): boolean =>
  isLocalClipsBackend(configuration) || isBetaHostedClipsBackend(configuration);

function isLocalClipsBackend({ environment, dataSource, supabase }: Setting): boolean {
  const address = URL.parse(supabase.url);
  const isOwnMachine = address !== null && isLoopback(address) && !address.username && !address.password;
  return environment !== 'production' && dataSource === 'supabase' && isOwnMachine;
}

function isBetaHostedClipsBackend({ releaseChannel, dataSource, supabase, serviceDomain }: Setting): boolean {
  const official = ['api', 'api-preview'].map(name => `https://${name}.${serviceDomain}`);
  return releaseChannel === 'beta' && dataSource === 'supabase' && official.includes(supabase.url.replace(/\/$/, ''));
}
