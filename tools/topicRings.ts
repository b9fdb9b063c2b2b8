import type { IModule } from 'dependency-cruiser';

/** What offers things upwards or only shows them is left out: the whole application would be one ring. */
const joining = /\.(feature|stage|kit|test|e2e)\.tsx?$/;
const lazy: readonly string[] = ['type-only', 'dynamic-import'];

/** Topics that can't be read one after the other, since each needs the next and the last one the first. */
export function findTopicRings(modules: readonly IModule[]): string[][] {
  const needs = new Map<string, Set<string>>();
  for (const { source, dependencies } of modules) {
    const from = topicOf(source);
    if (!from) continue;
    const needed = needs.get(from) ?? new Set();
    needs.set(from, needed);
    for (const { resolved, dependencyTypes } of dependencies) {
      const to = topicOf(resolved);
      if (to && to !== from && !dependencyTypes.some(type => lazy.includes(type))) needed.add(to);
    }
  }
  const reached = new Map([...needs.keys()].map(topic => [topic, reach(topic, needs)]));
  const isInRing = (topic: string) => reached.get(topic)?.has(topic);
  const rings = Map.groupBy([...needs.keys()].filter(isInRing).sort(), topic =>
    [...reached.get(topic)!]
      .filter(other => reached.get(other)?.has(topic))
      .sort()
      .join(),
  );
  return [...rings.values()];
}

const topicOf = (file: string) => (joining.test(file) ? undefined : /^pages\/[^/]+\/[^/]+(?=\/)/.exec(file)?.[0]);

function reach(topic: string, needs: ReadonlyMap<string, ReadonlySet<string>>): Set<string> {
  const found = new Set<string>();
  const waiting = [...(needs.get(topic) ?? [])];
  for (let next = waiting.pop(); next; next = waiting.pop()) {
    if (found.has(next)) continue;
    found.add(next);
    waiting.push(...(needs.get(next) ?? []));
  }
  return found;
}
