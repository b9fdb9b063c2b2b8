import type { SupabaseClient } from '@supabase/supabase-js';
import type { AppConfiguration } from '#core/config/appConfiguration.ts';
import type { externalLinkService } from '#shell/links/externalLinkService.ts';
import type { AuthService } from '../../auth/authService.ts';

/** What signing in through providers needs of the rest. */
export interface SocialSurroundings {
  auth: Pick<AuthService, 'completeSignIn' | 'signOut'>;
  links: Pick<typeof externalLinkService, 'openExternalUrl' | 'getUserFriendlyError'>;
  getClient(): SupabaseClient | null;
  /** The hosted backend is selected and can be used. */
  isBackendReady(): boolean;
  /** In safe mode nobody comes back from a provider: the page takes no links then. */
  takesLinks(): boolean;
  config: AppConfiguration['supabase'];
  /** Providers send people back to this address, followed by "/", the provider and "/callback". */
  gatewayUrl: string;
  isGatewayUrl(address: string): boolean;
  /** Holds stand-ins for the providers' pages, by provider; empty for the real ones. */
  providerPages: string;
}
