import type { AppConfiguration } from '../../config/appConfiguration.ts';
import { describeDataSource } from '../../config/dataSourceService.ts';

/** Undefined while the pages don't use the hosted backend. */
export function backendFunctionUrl(configuration: AppConfiguration, route: string): string | undefined {
  const { isSupabase, configured } = describeDataSource(configuration);
  if (!isSupabase || !configured) return undefined;
  return `${configuration.supabase.url}/functions/v1/${route}`;
}
