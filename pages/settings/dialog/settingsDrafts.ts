import { createStore } from '#core/state/store.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { kept } from '#shell/kernel/kept.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';

type Drafts = Readonly<Record<string, unknown>>;

/** What people typed into the settings and haven't stored. It stays until they close them, and they are asked before. */
export const settingsDrafts = kept('settingsDrafts', ({ navigation: { guard } }) => {
  const store = createStore<Drafts>({});
  const work = guard.register('settings', { ownerKey: 'settings', isCurrent: () => true });
  function set(drafts: Drafts) {
    store.set(drafts);
    work.setDirty(Object.keys(drafts).length > 0);
  }
  return {
    getSnapshot: store.getSnapshot,
    subscribe: store.subscribe,
    write: (name: string, draft: unknown) => set({ ...store.getSnapshot(), [name]: draft }),
    drop(name: string) {
      const { [name]: _, ...others } = store.getSnapshot();
      set(others);
    },
    clear: () => set({}),
  };
});

/** The draft of one form, also after a look at another section. Undefined as long as nothing differs from what is stored. */
export function useSettingsDraft<Draft>(
  name: string,
): readonly [Draft | undefined, (draft: Draft | undefined) => void] {
  const drafts = useShell().use(settingsDrafts);
  const draft = useStoreValue(drafts, all => all[name] as Draft | undefined);
  return [draft, next => (next === undefined ? drafts.drop(name) : drafts.write(name, next))];
}
