/** Sessions as the backend's client stores them, for tests. */
export const sampleUserId = '11111111-1111-4111-8111-111111111111';
const issuer = 'http://127.0.0.1:55421/auth/v1';
/** Read once: two samples of the same sign-in are equal, also across a second. */
const expiresAt = Math.round(Date.now() / 1000) + 3600;

/** Two letters name a sign-in: the same letters give the same session id, `turn` a refreshed token of it. */
export function sampleToken(signIn: string, { turn = 0, ...claims }: Record<string, unknown> = {}): string {
  const payload = {
    iss: issuer,
    sub: sampleUserId,
    session_id: `${signIn.repeat(4)}-2222-4222-8222-222222222222`,
    iat: 1,
    turn,
    ...claims,
  };
  return `head.${btoa(JSON.stringify(payload)).replaceAll('=', '')}.signature`;
}

export const sampleSession = (signIn: string, claims?: Record<string, unknown>) => ({
  access_token: sampleToken(signIn, claims),
  refresh_token: `refresh-${signIn}`,
  token_type: 'bearer' as const,
  expires_in: 3600,
  expires_at: expiresAt,
  user: { id: sampleUserId, aud: 'authenticated', app_metadata: {}, user_metadata: {}, created_at: '' },
});
