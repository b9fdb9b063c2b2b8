import type { SupabaseClient } from '@supabase/supabase-js';

export interface RegistrationCountry {
  readonly code: string;
  readonly minimumAge: 15 | 16 | 18;
}

export type HandleAvailability = 'AVAILABLE' | 'UNAVAILABLE' | 'UNKNOWN';

/** Empty when the list can't be had. */
export declare function listRegistrationCountries(client?: SupabaseClient | null): Promise<RegistrationCountry[]>;

export declare function checkHandleAvailability(
  handle: string,
  client?: SupabaseClient | null,
): Promise<HandleAvailability>;
