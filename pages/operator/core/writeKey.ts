/** Makes of a name for machines one for people: `enableDirectMessages` is "Direct messages", `root_owner` "Root owner". */
export function writeKey(key: string): string {
  const words = key
    .replace(/^enable(?=[A-Z])|_ENABLED$/g, '')
    .replaceAll(/([a-z\d])([A-Z])/g, '$1 $2')
    .replaceAll('_', ' ')
    .toLowerCase();
  return words.charAt(0).toUpperCase() + words.slice(1);
}
