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
    change(name: string, next: (last: unknown) => unknown) {
      const { [name]: last, ...others } = store.getSnapshot();
      const draft = next(last);
      set(draft === undefined ? others : { ...others, [name]: draft });
    },
    clear: () => set({}),
  };
});

type ChangeDraft<Draft> = (next: (last: Draft | undefined) => Draft | undefined) => void;

/** The draft of one form, also after a look at another section. Undefined as long as nothing differs from what is stored. */
export function useSettingsDraft<Draft>(name: string): readonly [Draft | undefined, ChangeDraft<Draft>] {
  const drafts = useShell().use(settingsDrafts);
  const draft = useStoreValue(drafts, all => all[name] as Draft | undefined);
  return [draft, next => drafts.change(name, last => next(last as Draft | undefined))];
}
