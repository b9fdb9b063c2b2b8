import { isLoopback } from '#contract/links/loopback.ts';
import { type AppConfiguration, appConfiguration } from '#core/config/appConfiguration.ts';

type Surroundings = Pick<AppConfiguration, 'environment'> & {
  readonly supabase: Pick<AppConfiguration['supabase'], 'url'>;
};

/** Campaigns are planned only where the backend runs on the same computer: no other one knows them yet. */
export function hasLocalBackend({ environment, supabase }: Surroundings = appConfiguration): boolean {
  const address = URL.parse(supabase.url);
  const isOwnMachine = address !== null && isLoopback(address) && !address.username && !address.password;
  return environment !== 'production' && isOwnMachine;
}
