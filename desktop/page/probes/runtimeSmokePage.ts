/*
 * Reports what code in the installed page can reach and how the page identifies itself: globals,
 * the bridge's members, the content policy, the identity in its meta tags and the state of the
 * schema. It first gives the schema up to twelve seconds to become known, since the attributes
 * about it are read at the end.
 */
import { attributeOf, findControls, moneyActions, schemaContracts } from './readPage.ts';
import { schemaIsKnown } from './usePage.ts';

const most = 20;
/** Names under which a page could reach the host past its bridge. */
const rawExchange = ['ipcRenderer', 'require', 'send', 'invoke'];

/** What an installed page has in its hands, and who it says it is. */
export async function describePage() {
  await schemaIsKnown(12_000);
  const page = globalThis as unknown as Record<string, unknown>;
  // Without a bridge an empty object stands in, so the lists of keys come out empty instead of
  // throwing.
  const bridge = (page.zuvanDesktop ?? {}) as Record<string, unknown>;
  const runtime = typeof bridge.getRuntimeInfo === 'function' ? await bridge.getRuntimeInfo() : undefined;
  const meta = (name: string) => document.querySelector<HTMLMetaElement>(`meta[name="${name}"]`)?.content ?? null;
  // A global that is not there gives the text 'undefined' as its type, not null. rawIpc turns true
  // for a global ipcRenderer or for a listed name on the bridge itself. nestedKeys goes one level
  // down: a member `a` holding `b` gives 'a.b', while functions are passed over.
  return {
    requireType: typeof page.require,
    processType: typeof page.process,
    fsType: typeof page.fs,
    childProcessType: typeof page.child_process,
    mainModule: Boolean((page.process as { mainModule?: unknown } | undefined)?.mainModule),
    rawIpc: 'ipcRenderer' in page || rawExchange.some(name => Object.hasOwn(bridge, name)),
    desktopKeys: Object.keys(bridge).sort(),
    nestedKeys: Object.entries(bridge)
      .flatMap(([name, member]) =>
        member && typeof member === 'object' ? Object.keys(member).map(inner => `${name}.${inner}`) : [],
      )
      .sort(),
    preloadLoaded: typeof bridge.getRuntimeInfo === 'function',
    runtime: runtime?.runtime ?? null,
    csp: document.querySelector<HTMLMetaElement>('meta[http-equiv="Content-Security-Policy"]')?.content ?? '',
    identityVersion: meta('zuvan-version'),
    identityChannel: meta('zuvan-channel'),
    identityDigest: meta('zuvan-source-manifest'),
    protocol: location.protocol,
    title: document.title,
    moneyControls: findControls(moneyActions, most),
    bodyPresent: Boolean(document.body?.hasChildNodes()),
    schemaCompatibility: attributeOf('data-schema-compatibility') ?? 'UNKNOWN',
    schemaProbeMode: attributeOf('data-schema-probe-mode'),
    schemaProbeDetail: attributeOf('data-schema-probe-detail'),
    ...schemaContracts(),
  };
}
