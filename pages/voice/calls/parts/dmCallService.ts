import { ask } from '#core/backend/ask.ts';
import { type ServiceBackend, serviceBackend } from '#core/backend/serviceBackend.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { uniqueRealtimeSubscription } from '#core/realtime/uniqueRealtimeSubscription.ts';
import { failure, type ServiceResult } from '#core/values/serviceResult.ts';
import { type DirectCallRecord, type DirectCallStatus, readDirectCall } from '../directCallRecord.ts';

const refusal = failure('DM_CALL_FAILED', 'The backend refused something about a call.');
const settleTime = 80;

/** How far somebody is in a call, and what they send there. What isn't named stays as it was. */
export interface CallPart {
  readonly state: 'connecting' | 'connected' | 'reconnecting' | 'disconnected' | 'left';
  readonly microphone?: boolean;
  readonly camera?: boolean;
  readonly screen?: boolean;
}

/** How well a call gets across to somebody. Undefined where nobody has measured it. */
export interface DirectCallQualityReport {
  readonly quality: string;
  readonly reconnectCount: number;
  readonly pingMs?: number | undefined;
  readonly jitterMs?: number | undefined;
  readonly packetLossPercent?: number | undefined;
  readonly uploadKbps?: number | undefined;
  readonly downloadKbps?: number | undefined;
  readonly audioCodec?: string | undefined;
  readonly videoCodec?: string | undefined;
  readonly connectionType?: string | undefined;
}

export type CallDevice = 'microphone' | 'speaker' | 'camera';

/** Calls between two people: the backend owns them, and decides who may ring whom. */
export function createDmCallService({ getClient }: Pick<ServiceBackend, 'getClient'>) {
  async function call<Data>(
    operation: string,
    args: object,
    read: (reply: unknown) => Data | undefined,
  ): Promise<ServiceResult<Data>> {
    const answer = await ask(getClient, client => client.rpc(operation, args), refusal, read);
    if (!answer.ok) loggingService.logWarn('DM call RPC failed', { operation, code: answer.error.code }, 'voice');
    return answer;
  }
  const ofCall = (procedure: string, args: object) => call(procedure, args, readDirectCall);
  const confirm = (procedure: string, args: object) =>
    call(procedure, args, reply => (reply === true ? reply : undefined));

  return {
    /** The latest ones with everybody, the newest first. */
    listCalls: (): Promise<ServiceResult<readonly DirectCallRecord[]>> =>
      call('list_direct_calls', { target_conversation_id: null, result_limit: 150 }, rows =>
        (Array.isArray(rows) ? rows : []).flatMap(row => readDirectCall(row) ?? []),
      ),
    getCall: (callId: string) => ofCall('get_direct_call', { target_call_id: callId }),
    /** Null while nobody calls. */
    async getCurrentActiveCall(): Promise<ServiceResult<DirectCallRecord | null>> {
      const answer = await call(
        'get_current_active_direct_call',
        {},
        reply => [readDirectCall(reply) ?? null] as const,
      );
      return answer.ok ? { ok: true, data: answer.data[0] } : answer;
    },
    startCall: (conversationId: string, userId: string, callType: 'voice' | 'video') =>
      ofCall('start_direct_call', {
        target_conversation_id: conversationId,
        target_user_id: userId,
        target_call_type: callType,
      }),
    respond: (callId: string, response: 'accepted' | 'declined') =>
      ofCall('respond_direct_call', { target_call_id: callId, target_response: response }),
    finishCall: (callId: string, status: DirectCallStatus) =>
      ofCall('finish_direct_call', { target_call_id: callId, target_status: status }),
    updateParticipant: (callId: string, { state, microphone, camera, screen }: CallPart) =>
      ofCall('update_direct_call_participant', {
        target_call_id: callId,
        target_state: state,
        target_microphone_enabled: microphone ?? null,
        target_camera_enabled: camera ?? null,
        target_screen_share_enabled: screen ?? null,
      }),
    recordQuality: (callId: string, report: DirectCallQualityReport) =>
      confirm('record_direct_call_quality', {
        target_call_id: callId,
        target_quality: report.quality,
        target_reconnect_count: report.reconnectCount,
        target_ping_ms: report.pingMs ?? null,
        target_jitter_ms: report.jitterMs ?? null,
        target_packet_loss_percent: report.packetLossPercent ?? null,
        target_upload_bitrate_kbps: report.uploadKbps ?? null,
        target_download_bitrate_kbps: report.downloadKbps ?? null,
        target_audio_codec: report.audioCodec ?? null,
        target_video_codec: report.videoCodec ?? null,
        target_connection_type: report.connectionType ?? null,
        target_livekit_region: null,
      }),
    /** It names the kind of a device, and never the device itself. */
    recordDeviceEvent: (callId: string, device: CallDevice, event: 'changed' | 'unavailable') =>
      confirm('record_direct_call_device_event', {
        target_call_id: callId,
        target_device_kind: device,
        target_event_type: event,
        target_device_id_hash: null,
        target_device_label: null,
      }),
    markRead: (callId: string) => confirm('mark_direct_call_read', { target_call_id: callId }),
    /** From one's own history alone. */
    hideCall: (callId: string) => confirm('hide_direct_call', { target_call_id: callId }),

    /** Tells when something about a call of the person has changed, or may have, as before the page could hear of it. */
    subscribeRealtime(userId: string, onChange: () => void): () => void {
      const client = getClient();
      if (!client) return () => {};
      let timer: ReturnType<typeof setTimeout> | undefined;
      const tellSoon = () => {
        clearTimeout(timer);
        timer = setTimeout(onChange, settleTime);
      };
      const leave = uniqueRealtimeSubscription(
        client,
        'dm-call-information',
        userId,
        channel => {
          for (const table of ['dm_calls', 'dm_call_participants', 'dm_call_invitations']) {
            channel.on('postgres_changes', { event: '*', schema: 'public', table }, tellSoon);
          }
        },
        { catchUp: onChange },
      );
      return () => {
        clearTimeout(timer);
        leave();
      };
    },
  };
}

export const dmCallService = createDmCallService(serviceBackend);
