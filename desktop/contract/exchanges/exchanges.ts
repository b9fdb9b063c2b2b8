import type { DesktopIpcResult } from '../bridge.ts';
import { type CallPushes, type CallRequests, callPayloads, callPushes } from './callExchanges.ts';
import { type CaptureRequests, capturePayloads } from './captureExchanges.ts';
import { type CompanionPushes, type CompanionRequests, companionPushes } from './companionExchanges.ts';
import type { Payloads, PushReaders } from './exchange.ts';
import { type FileRequests, filePayloads } from './fileExchanges.ts';
import { type GamingPushes, type GamingRequests, gamingPushes } from './gamingExchanges.ts';
import { type HostPushes, hostPushes } from './hostPushes.ts';
import {
  type NotificationPushes,
  type NotificationRequests,
  notificationPayloads,
  notificationPushes,
} from './notificationExchanges.ts';
import { type ServicePushes, type ServiceRequests, servicePushes } from './serviceExchanges.ts';
import { type SettingsRequests, settingsPayloads } from './settingsExchanges.ts';
import { type TrayPushes, type TrayRequests, trayPayloads, trayPushes } from './trayExchanges.ts';
import { type UpdatePushes, type UpdateRequests, updatePayloads, updatePushes } from './updateExchanges.ts';
import { type WindowPushes, type WindowRequests, windowPayloads, windowPushes } from './windowExchanges.ts';

/** Requests that the host answers with a `DesktopIpcResult` of these fields. */
export interface ResultRequests
  extends WindowRequests,
    CaptureRequests,
    NotificationRequests,
    CallRequests,
    TrayRequests,
    FileRequests,
    SettingsRequests,
    UpdateRequests {}

/** Requests whose answers have forms of their own. Their handlers read what they are sent. */
export interface PlainRequests extends ServiceRequests, CompanionRequests, GamingRequests {}

/** Everything a page can ask of the host: one method for each exchange, named like it. */
export interface Requests extends ResultRequests, PlainRequests {}

/** Everything the host tells its pages unasked. */
export interface Pushes
  extends WindowPushes,
    NotificationPushes,
    CallPushes,
    TrayPushes,
    HostPushes,
    UpdatePushes,
    ServicePushes,
    CompanionPushes,
    GamingPushes {}

/** What a failure tells besides its code. */
interface FailureFields {
  windowIsMaximized: { maximized: false };
  /** The bridge's own refusal lacks it. */
  screenCaptureGetSources: { platform?: string };
}

export type RequestName = keyof Requests;
export type PushName = keyof Pushes;

export type Reply<Name extends RequestName> = Name extends keyof ResultRequests
  ? DesktopIpcResult<
      ReturnType<ResultRequests[Name]> extends infer Fields extends object ? Fields : unknown,
      Name extends keyof FailureFields ? FailureFields[Name] : unknown
    >
  : ReturnType<Requests[Name]>;

/** A bridge member that makes a request. */
export type Ask<Name extends RequestName> = (...sent: Parameters<Requests[Name]>) => Promise<Reply<Name>>;

/** A bridge member that follows a push. Answers the function that ends it. */
export type Follow<Name extends PushName> = (listener: (pushed: Pushes[Name]) => void) => () => void;

export const payloads: Payloads<ResultRequests> = {
  ...windowPayloads,
  ...capturePayloads,
  ...notificationPayloads,
  ...callPayloads,
  ...trayPayloads,
  ...filePayloads,
  ...settingsPayloads,
  ...updatePayloads,
};

export const pushReaders: PushReaders<Pushes> = {
  ...windowPushes,
  ...notificationPushes,
  ...callPushes,
  ...trayPushes,
  ...hostPushes,
  ...updatePushes,
  ...servicePushes,
  ...companionPushes,
  ...gamingPushes,
};
