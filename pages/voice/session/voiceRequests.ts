/** What a credential is issued for: it decides what may be sent. */
export type VoiceIntent = 'voice' | 'screen' | 'broadcast' | 'watch';

/** Who asks for a credential to which room. */
export interface VoiceTokenRequest {
  readonly communityId: string;
  readonly channelId: string;
  readonly roomName?: string;
  /** What the media server calls the person where others see them. */
  readonly participantName?: string | undefined;
  /** "voice" unless said otherwise. */
  readonly intent?: VoiceIntent;
  /** Of the broadcast that is sent or watched. */
  readonly liveSessionId?: string;
  /** Only broadcasts have to ask for it. */
  readonly requestCamera?: boolean;
}

export interface VoiceJoinRequest extends VoiceTokenRequest {
  readonly communityName?: string;
  readonly channelName?: string;
  /** As before unless said otherwise. */
  readonly muted?: boolean;
  readonly deafened?: boolean;
  readonly cameraEnabled?: boolean;
  readonly cameraDeviceId?: string;
  /** The only person whose camera those who watch a broadcast receive. */
  readonly watchBroadcasterIdentity?: string;
}

/** Admits to one room of the media server for a few minutes. */
export interface VoiceCredential {
  readonly token: string;
  /** Of the media server. */
  readonly url: string;
  readonly roomName: string;
  readonly identity: string;
  readonly expiresAt: string;
  readonly canPublishAudio: boolean;
  readonly canPublishScreen: boolean;
  readonly canPublishVideo?: boolean;
  readonly intent?: VoiceIntent;
}
