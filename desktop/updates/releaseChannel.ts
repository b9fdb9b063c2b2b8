const version = /^\d+\.\d+\.\d+(?:-([a-z][a-z\d-]*)(?:\.[A-Za-z\d-]+)*)?(?:\+[A-Za-z\d-]+(?:\.[A-Za-z\d-]+)*)?$/;

/** The first word after a version's numbers, such as "beta" in 2.4.0-beta.3. Null when the text is no version. */
export function releaseChannelOf(text: string): string | null {
  const match = version.exec(text);
  return match && (match[1] ?? 'stable');
}
