import { type AppConfiguration, appConfiguration } from '#core/config/appConfiguration.ts';

type Surroundings = Pick<AppConfiguration, 'environment'> & {
  readonly supabase: Pick<AppConfiguration['supabase'], 'url'>;
};

/** Campaigns are planned only where the backend runs on the same computer: no other one knows them yet. */
export function hasLocalBackend({ environment, supabase }: Surroundings = appConfiguration): boolean {
  const address = URL.parse(supabase.url);
  return (
    environment !== 'production' &&
    address?.protocol === 'http:' &&
    ['127.0.0.1', 'localhost'].includes(address.hostname) &&
    !address.username &&
    !address.password
  );
}
