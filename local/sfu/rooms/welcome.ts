import { type ParticipantInfo, ServerInfo } from '@livekit/protocol';
import type { Response } from './signalLink.ts';

const enabledCodecs = ['audio/opus', 'video/VP8'].map(mime => ({ mime }));

/** From this version on the client needs neither a second connection nor a greeting on its data channels. */
export const describeServer = (region: string) =>
  new ServerInfo({ version: '1.9.0', protocol: 19, region, nodeId: region });

interface Arrival {
  readonly room: { readonly sid: string; readonly name: string };
  readonly serverInfo: ServerInfo;
  readonly participant: ParticipantInfo;
  readonly others: ParticipantInfo[];
}

/** The first thing that whoever enters a room is told. */
export const welcome = ({ room, serverInfo, participant, others }: Arrival): Response => ({
  case: 'join',
  value: {
    room: { ...room, enabledCodecs },
    participant,
    otherParticipants: others,
    serverVersion: serverInfo.version,
    serverInfo,
    subscriberPrimary: false,
    pingInterval: 5,
    pingTimeout: 15,
    enabledPublishCodecs: enabledCodecs,
    fastPublish: true,
  },
});
