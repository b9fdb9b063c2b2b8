import type { ErrorEvent, Event, StackFrame } from '@sentry/browser';
import type { CrashReport } from '../crashReporterService.ts';
import type { ErrorReportConfig } from '../errorReportConfig.ts';

const errorTypes = ['TypeError', 'RangeError', 'ReferenceError', 'SyntaxError', 'URIError', 'EvalError'];
const bundleForm = /(?:\/assets\/[\w.-]+-|^app:\/\/\/bundle-)([\w-]{8,64}\.js)$/;
const stackLineForm = /[\s(]((?:app|file|https?):\/\/\S+):(\d+):(\d+)\)?$/;
const longestStack = 20;

/** Builds what may leave the device: the kind of error and where in the application's own code it arose. */
export function buildRendererErrorEvent({ event_id, exception }: Event, config: ErrorReportConfig): ErrorEvent {
  const { type: given = '', stacktrace } = exception?.values?.[0] ?? {};
  const type = errorTypes.includes(given) ? given : 'Error';
  const frames = (stacktrace?.frames ?? []).flatMap(frame => sanitizeStackFrame(frame) ?? []).slice(-longestStack);
  const last = frames.at(-1);
  return {
    type: undefined,
    ...(event_id && /^[\da-f]{32}$/.test(event_id) && { event_id }),
    platform: 'javascript',
    level: 'error',
    environment: config.environment,
    release: config.release,
    exception: {
      values: [{ type, value: 'Corvela renderer exception', ...(last && { stacktrace: { frames } }) }],
    },
    tags: { component: 'renderer' },
    fingerprint: ['zuvan-renderer', type, ...(last ? [`${last.filename}:${last.lineno}`] : [])],
  };
}

/** Null for code that isn't the application's. */
function sanitizeStackFrame({ filename, lineno, colno }: StackFrame): StackFrame | null {
  const bundle = bundleForm.exec(filename ?? '')?.[1];
  if (!bundle || !isPosition(lineno) || lineno < 1) return null;
  return { filename: `app:///bundle-${bundle}`, lineno, ...(isPosition(colno) && { colno }), in_app: true };
}

export function framesFromCrashReport({ payload }: CrashReport): Event {
  const { name = 'Error', stack = '' } = payload.error ?? {};
  const calls = stack.split('\n').slice(1, 1 + longestStack);
  const frames = calls.flatMap(call => {
    const [, filename, line, column] = stackLineForm.exec(call) ?? [];
    return filename ? { filename, lineno: Number(line), colno: Number(column) } : [];
  });
  return { exception: { values: [{ type: name, stacktrace: { frames: frames.reverse() } }] } };
}

const isPosition = (value: unknown): value is number =>
  Number.isInteger(value) && Number(value) >= 0 && Number(value) <= 10_000_000;
