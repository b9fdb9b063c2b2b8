export type LifecycleKey = string;

/** Tells tracks and devices apart in diagnostics without naming them. */
export function lifecycleKey(kind: 'track' | 'device', id: string | undefined): LifecycleKey | undefined {
  if (!id || id === 'default') return id || undefined;
  let hash = 2_166_136_261;
  for (let index = 0; index < id.length; index += 1) hash = Math.imul(hash ^ id.charCodeAt(index), 16_777_619);
  return `${kind}-${(hash >>> 0).toString(16).padStart(8, '0')}`;
}
