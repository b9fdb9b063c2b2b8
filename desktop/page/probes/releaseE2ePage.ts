/*
 * Takes a page from its first-launch setup through the sign-in and returns one report of what it
 * found. walkRelease sets the order: wait for the schema, leave the setup, send the form, see how
 * that ended and, if there is a session token, call a few procedures of the backend. Failures on
 * the way become values in the report, such as LOGIN or NETWORK, so one of them does not cost the
 * rest. The alert, the sample of the shell's text and the backend's codes pass through redact
 * first.
 */
import type { DesktopBridge, ReleaseE2eFixture } from '../../contract/bridge.ts';
import {
  attributeOf,
  findControls,
  moneyActions,
  redact,
  schemaContracts,
  shownText,
  visibleText,
} from './readPage.ts';
import { identifierField, longestDelay, press, schemaIsKnown, submitSignIn, wait, waitFor } from './usePage.ts';

type Verification = Pick<DesktopBridge, 'getReleaseE2eEndpoint' | 'getReleaseE2eFixture'>;
/** What the page offers during a run against a backend on this machine. */
interface VerifiedPage {
  zuvanDesktop?: Partial<Verification>;
  zuvanReleaseE2eToken?(): Promise<string | null>;
}
/**
 * Read once as the script loads, so both have to be on the page by then. Either may be missing,
 * which is why later uses are optional calls.
 */
const { zuvanDesktop: bridge, zuvanReleaseE2eToken: readToken } = globalThis as VerifiedPage;

const mostSetupSteps = 14;
const mostControls = 12;
const setupButton = '.first-launch-actions .primary';
/**
 * Turkish and English labels that lead on, the Turkish ones also as written without their special
 * letters.
 */
const onwards = /devam et|continue|şimdilik atla|simdilik atla|\batla\b|skip|get started|başla|basla/i;
/**
 * Takes precedence over `onwards` and the setup's own button: a label with 'notification' in it is
 * passed over even if it also says 'continue'.
 */
const elsewhere = /bildirim|notification|test /i;

/** Whole words: people may well be told of an invitation. */
const internalNames = ['zuvan-dev', 'vite', 'electron', 'test-build'] as const;
const textKeys = ['login.title', 'field.email', 'field.password'];
/**
 * Tested on the raw text, before redact replaces or cuts anything. Without a g flag, test keeps no
 * position between calls, so the pattern can be shared.
 */
const secrets = /jwt|service_role|sql|stack trace|postgres:\/\/|begin private key/i;
const endings = /update required|temporarily unavailable|cannot confirm this service/i;

/** Leads a new computer to the workspace and asks the backend a few things as whoever has signed in. */
export async function walkRelease() {
  await schemaIsKnown(8_000);
  const endpoint = bridge?.getReleaseE2eEndpoint?.() ?? null;
  const fixture = bridge?.getReleaseE2eFixture?.() ?? null;
  // A missing or malformed endpoint gives null here and not an exception; host is then null and
  // loopback false.
  const address = URL.parse(endpoint?.url ?? '');
  const setupClicks = await leaveSetup();
  const loginVisible = Boolean(await waitFor(identifierField, 20_000, 250));
  const { title } = document;
  // Read before the form is sent, so internalNames and rawKeys describe the screen before sign-in.
  // `shown` is read again at the end for what came after it.
  const text = visibleText();
  const submitted = submitSignIn(fixture);
  const { loginState, alert } = await seeSignIn(loginVisible, submitted);
  const moneyControls = findControls([...moneyActions, 'withdraw'], mostControls);
  // Read only after the sign-in has had its time. A missing reader, a rejection and a null token
  // all count as no session, and then the backend is not asked.
  const token = (await readToken?.().catch(() => null)) ?? null;
  const shown = visibleText();
  return {
    host: address?.host ?? null,
    loopback: address !== null && ['127.0.0.1', 'localhost'].includes(address.hostname) && address.port !== '',
    setupClicks,
    loginVisible,
    submitted,
    loginState,
    alertRedacted: redact(alert),
    alertSensitive: secrets.test(alert),
    title,
    bodyPresent: Boolean(document.body?.hasChildNodes()),
    internalNames: internalNames.filter(name => new RegExp(`\\b${name}\\b`, 'i').test(text)),
    rawKeys: textKeys.filter(key => text.includes(key)),
    moneyControls,
    sessionPresent: token !== null,
    flows: token === null ? {} : await askBackend(endpoint, token, fixture),
    schemaCompatibility: attributeOf('data-schema-compatibility'),
    ...schemaContracts(),
    updateRequired: endings.test(shown),
    shellTextSample: redact(shown.slice(0, 240)),
    devtools: false,
  };
}

/** Passes the setup of a new computer, without asking for anything that a person would have to answer. */
async function leaveSetup(): Promise<number> {
  // Takes the first enabled button in the document's order. The setup's primary button qualifies
  // whatever its label, unless `elsewhere` rules it out.
  const findNext = () =>
    [...document.querySelectorAll('button')].find(button => {
      const text = shownText(button);
      return !button.disabled && (button.matches(setupButton) || onwards.test(text)) && !elsewhere.test(text);
    });
  for (let clicks = 0; clicks < mostSetupSteps; clicks++) {
    await waitFor(() => identifierField() ?? findNext(), longestDelay);
    // The sign-in field ends the setup even if a button saying 'continue' is on the page. Only
    // presses that took place are counted: if the third round finds no button, the answer is 2.
    if (identifierField() || !press(findNext())) return clicks;
    await wait(600);
  }
  return mostSetupSteps;
}

async function seeSignIn(isVisible: boolean, wasSubmitted: boolean) {
  if (!isVisible) return { loginState: 'NO_LOGIN_FORM', alert: '' };
  const readAlert = () => shownText(document.querySelector<HTMLElement>('[role="alert"]'));
  // Ends when the field is gone or an alert has words in it. A field that is gone means SHELL,
  // even with an alert showing; otherwise it is ALERT. A form that was not sent, or a wait that
  // ran out, stays LOGIN.
  const ended = wasSubmitted && (await waitFor(() => !identifierField() || readAlert() !== '', 20_000, 250));
  if (!ended) return { loginState: 'LOGIN', alert: '' };
  return identifierField() ? { loginState: 'ALERT', alert: readAlert() } : { loginState: 'SHELL', alert: '' };
}

/**
 * Status 0 marks a call without a reply, either for want of an endpoint or because the request
 * failed.
 */
interface Flow {
  ok: boolean;
  status: number;
  code: string;
  count?: number | null;
  id?: string | null;
  sensitive?: boolean;
}

async function askBackend(
  endpoint: { url: string; anonKey: string } | null,
  token: string,
  fixture: ReleaseE2eFixture | null,
): Promise<Record<string, Flow>> {
  async function call(procedure: string, given: Record<string, unknown>): Promise<Flow> {
    if (!endpoint) return { ok: false, status: 0, code: 'NO_ENDPOINT' };
    const reply = await fetch(`${endpoint.url}/rest/v1/rpc/${procedure}`, {
      method: 'POST',
      headers: { apikey: endpoint.anonKey, 'content-type': 'application/json', authorization: `Bearer ${token}` },
      body: JSON.stringify(given),
    }).catch(() => null);
    if (!reply) return { ok: false, status: 0, code: 'NETWORK' };
    // A body that is not JSON is read as null, so the flow still carries the reply's status.
    return readFlow(reply, await reply.json().catch(() => null));
  }
  // Each call is awaited before the next begins, so they do not overlap.
  const flows: Record<string, Flow> = {
    feed: await call('list_ranked_unified_feed', {
      feed_mode: 'for_you',
      ranking_epoch_input: new Date().toISOString(),
      cursor_rank: null,
      cursor_created_at: null,
      cursor_feed_item_id: null,
      source_types: null,
      created_after: null,
      unread_only: false,
      saved_only: false,
      result_limit: 5,
    }),
    communities: await call('list_current_user_communities_page_v1', {
      page_size: 5,
      after_created_at: null,
      after_id: null,
    }),
    search: await call('search_accessible_entities', {
      query_text: 'pr17-no-such-result',
      category_filter: null,
      result_limit: 5,
    }),
    profile: await call('list_current_user_device_sessions', {}),
  };
  const talkTo = (other_user_id: string) => call('create_direct_conversation', { other_user_id });
  if (fixture?.outsiderUserId) flows.crossAccount = await talkTo(fixture.outsiderUserId);
  if (fixture?.otherUserId) flows.directConversation = await talkTo(fixture.otherUserId);
  // A message is sent only into the conversation just returned. Without another user, or without
  // an id in the reply, the report has no directMessage at all.
  const conversation = flows.directConversation?.id;
  if (conversation) {
    flows.directMessage = await call('send_direct_message_v3', {
      target_conversation_id: conversation,
      message_body: 'pr17 automated fixture',
      target_client_message_id: `pr17-${Date.now()}`,
      target_reply_to_message_id: null,
      target_attachments: [],
    });
  }
  return flows;
}

function readFlow({ ok, status }: Response, reply: unknown): Flow {
  // A reply that is a string, a number or null becomes an empty record, so the lookups below find
  // nothing instead of throwing.
  const record = (typeof reply === 'object' && reply !== null ? reply : {}) as Record<string, unknown>;
  const code = record.code ?? record.error_code ?? record.message ?? '';
  const id = typeof record.conversation_id === 'string' ? record.conversation_id : record.id;
  // Only an array has a count. The id may be the whole reply, if it is 36 hexadecimal digits and
  // hyphens, or a string field of the record, where conversation_id goes before id.
  return {
    ok,
    status,
    code: redact(String(code)),
    count: Array.isArray(reply) ? reply.length : null,
    id: typeof reply === 'string' && /^[\da-f-]{36}$/i.test(reply) ? reply : typeof id === 'string' ? id : null,
    sensitive: secrets.test(JSON.stringify(code)),
  };
}
