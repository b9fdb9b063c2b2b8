/** Whether each parameter is one of these and comes once. */
export function hasOnlyParameters(query: URLSearchParams, ...allowed: string[]): boolean {
  const names = [...query.keys()];
  return names.every(name => allowed.includes(name)) && new Set(names).size === names.length;
}
