export type SocialProvider = 'steam' | 'google' | 'apple' | 'epic';

/** Those that people are offered, in this order. */
export const signInProviders = ['steam', 'google', 'apple'] as const satisfies readonly SocialProvider[];

const labels: Record<SocialProvider, string> = { steam: 'Steam', google: 'Google', apple: 'Apple', epic: 'Epic Games' };

export const isSocialProvider = (value: unknown): value is SocialProvider =>
  typeof value === 'string' && Object.hasOwn(labels, value);

export const getProviderLabel = (provider: SocialProvider): string => labels[provider];

/** These sign people in through the service's own gateway; the others through the backend. */
export const isGatewayProvider = (provider: SocialProvider): provider is 'steam' | 'epic' =>
  provider === 'steam' || provider === 'epic';
