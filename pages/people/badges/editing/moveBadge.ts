/** Puts one to where another stands now; those between them close up. */
export function moveBadge(ids: readonly string[], id: string, to: string): string[] {
  const others = ids.filter(other => other !== id);
  return others.toSpliced(ids.indexOf(to), 0, id);
}
