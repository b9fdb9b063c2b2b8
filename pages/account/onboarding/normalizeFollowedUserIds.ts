const uuid = /^[\da-f]{8}-[\da-f]{4}-[1-5][\da-f]{3}-[89ab][\da-f]{3}-[\da-f]{12}$/;

/** The people in whatever a draft or a reply holds, each once. */
export function normalizeFollowedUserIds(list: unknown): readonly string[] {
  const texts = Array.isArray(list) ? list.filter(entry => typeof entry === 'string') : [];
  return [...new Set(texts.map(text => text.trim().toLowerCase()))].filter(text => uuid.test(text));
}
