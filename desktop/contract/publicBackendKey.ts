/** Host scripts and pages both have it, but their type libraries share no declaration. */
declare function atob(text: string): string;

const longestKey = 4096;
const publishable = /^sb_publishable_[\w-]+$/;
const secret = /^sb_secret_|service[_-]?role/i;
const token = /^[\w-]+\.([\w-]+)\.[\w-]+$/;

/** The role that a backend key gives its bearer: "anon" for the keys that a page may hold, null when unreadable. */
export function publicKeyRole(key: string): string | null {
  const text = key.trim();
  if (text.length > longestKey) return null;
  if (publishable.test(text)) return 'anon';
  if (secret.test(text)) return 'service_role';
  const payload = token.exec(text)?.[1];
  if (!payload) return null;
  try {
    const claims: unknown = JSON.parse(atob(payload.replaceAll('-', '+').replaceAll('_', '/')));
    const role = typeof claims === 'object' && claims !== null && 'role' in claims ? claims.role : null;
    return typeof role === 'string' ? role : null;
  } catch {
    return null;
  }
}

export const isPublicBackendKey = (key: string): boolean => publicKeyRole(key) === 'anon';
