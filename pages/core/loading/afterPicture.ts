/** So long most screens take to have what people look at, in milliseconds. */
const pause = 500;

/** Does what nobody misses in the first picture of a screen after what that needs. The answer calls it off. */
export function afterPicture(work: () => void): () => void {
  const timer = setTimeout(work, pause);
  return () => clearTimeout(timer);
}
