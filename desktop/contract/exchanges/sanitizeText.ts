/** A text for display: trimmed, then cut. Undefined when nothing is left of it. */
export function sanitizeText(value: unknown, longest: number): string | undefined {
  return typeof value === 'string' ? value.trim().slice(0, longest) || undefined : undefined;
}
