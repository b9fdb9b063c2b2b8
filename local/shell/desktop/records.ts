/** What the host did to a desktop that isn't there, in order, by the name of the member it used. */
const records = new Map<string, unknown[][]>();

export function record(member: string, ...parameters: unknown[]) {
  records.set(member, [...(records.get(member) ?? []), parameters]);
}

export const recorded = (member: string) => records.get(member) ?? [];
