'use strict';
// A room: who is in it, their match, and their voices. The sender of a message is always the connection
// that it came by; no message names one.
const { ClientState, Protocol, Room } = require('@colyseus/core');
const { Allowance, BadInput, check, readObject, readPlayer } = require('./checks');
const { Match } = require('./match');

const FromClient = { player: 1, start: 2, stop: 3, input: 4, command: 5, checksum: 6, ping: 7, voice: 8 };
const ToClient = { room: 1, started: 2, diverged: 3, tick: 4, pong: 7, voice: 8 };

const maxConfigSize = 512;
const maxVoiceSize = 4 + 400;
const voiceBacklog = 4 << 10; // bytes that wait for a slow client; voice that comes late is of no use
const maxBacklog = 256 << 10;

class GameRoom extends Room {
  onCreate({ roomId, lobby, name, maxPlayers, properties, hasTimeLimits }) {
    Object.assign(this, { roomId, name, properties, maxClients: maxPlayers, patchRate: null });
    this.seatReservationTime = hasTimeLimits ? 5 : 3600;
    this.burst = hasTimeLimits ? 1000 : 100_000;
    this.setPrivate(name !== undefined);
    this.setMetadata({ lobby, properties });
    this.lastNumber = 0;
    this.match = undefined;
  }

  onJoin(client, player) {
    // A client sends 115 messages a second, and those of six seconds at once after a stall of the network.
    client.userData = { number: ++this.lastNumber, player, allowance: new Allowance(250, this.burst) };
    client.ref.on('ping', () => client.userData.allowance.take(1) || this.expel(client));
    client.ref.on('pong', () => client.userData.allowance.take(1) || this.expel(client));
    this.showRoom();
  }

  onLeave(client) {
    this.stop(client);
    this.showRoom();
  }

  onDispose() {
    this.endMatch();
  }

  // In place of Colyseus's own reader, where one crafted message ends the process.
  _onMessage(client, frame) {
    if (client.state === ClientState.LEAVING) return;
    try {
      check(client.userData.allowance.take(frame[1] === FromClient.player ? 10 : 1), 'pace');
      if (client.state === ClientState.JOINED) {
        check(frame[0] === Protocol.ROOM_DATA_BYTES, 'message');
        this.receive(client, frame[1], frame.subarray(2));
      } else {
        check(frame[0] === Protocol.JOIN_ROOM, 'greeting');
        super._onMessage(client, frame);
        this.showRoom([client]);
      }
    } catch (error) {
      if (!(error instanceof BadInput)) console.error(error);
      this.expel(client);
    }
  }

  // Messages for a match that is over may still be under way, so they are no offence.
  receive(client, type, bytes) {
    const { index } = client.userData;
    const match = index === undefined ? undefined : this.match;
    switch (type) {
      case FromClient.player:
        client.userData.player = readPlayer(readObject(bytes));
        return this.showRoom();
      case FromClient.start: return this.start(client, bytes);
      case FromClient.stop: return this.stop(client);
      case FromClient.input: return match?.addInput(index, bytes);
      case FromClient.command: return match?.addCommand(index, bytes);
      case FromClient.checksum: return match?.addChecksum(index, bytes) === false && this.diverge(bytes.subarray(0, 4));
      case FromClient.ping: return this.answerPing(client, bytes, match);
      case FromClient.voice: return this.passVoice(client, bytes);
      default: throw new BadInput('Bad message');
    }
  }

  showRoom(receivers = this.clients) {
    const players = this.clients.map(({ userData }) => ({ number: userData.number, ...userData.player }));
    const room = { name: this.name ?? this.roomId, maxPlayers: this.maxClients, properties: this.properties, players };
    for (const client of receivers) {
      this.tell(client, ToClient.room, Buffer.from(JSON.stringify({ ...room, ownNumber: client.userData.number })));
    }
  }

  // A match starts when a full room wants one. All play with the first player's configuration, and so with one seed.
  start(client, config) {
    check(config.length <= maxConfigSize, 'configuration');
    this.stop(client);
    client.userData.config = Buffer.from(config);
    if (this.clients.length < this.maxClients || !this.clients.every(({ userData }) => userData.config)) return;

    if (this.name === undefined) this.lock(); // strangers don't drop in on what is left of a match
    const sharedConfig = this.clients[0].userData.config;
    this.match = new Match(this.clients.length, tick => this.tellPlayers(ToClient.tick, tick));
    this.timer = setInterval(() => this.match.confirmTicks(), 50); // for when no inputs come at all
    this.clients.forEach((player, index) => {
      Object.assign(player.userData, { index, config: undefined });
      this.tell(player, ToClient.started, Buffer.concat([Buffer.of(index, this.clients.length), sharedConfig]));
    });
  }

  stop({ userData }) {
    const { index } = userData;
    Object.assign(userData, { index: undefined, config: undefined });
    if (index !== undefined) this.match.remove(index);
    if (this.clients.every(client => client.userData.index === undefined)) this.endMatch();
  }

  // Nobody can tell whose state is the right one.
  diverge(tick) {
    this.tellPlayers(ToClient.diverged, tick);
    this.clients.forEach(client => this.stop(client));
  }

  endMatch() {
    clearInterval(this.timer);
    this.match = undefined;
  }

  answerPing(client, bytes, match) {
    check(bytes.length === 8, 'ping');
    const time = Buffer.alloc(8);
    time.writeDoubleLE(match ? match.time() : -1);
    this.tell(client, ToClient.pong, Buffer.concat([bytes, time]));
  }

  passVoice(sender, bytes) {
    check(bytes.length > 4 && bytes.length <= maxVoiceSize, 'voice');
    const { number, player: { voiceChannel, isMuted } } = sender.userData;
    if (!voiceChannel || isMuted) return;
    const message = Buffer.concat([Buffer.alloc(4), bytes]);
    message.writeUInt32LE(number);
    for (const client of this.clients) {
      const listens = client !== sender && client.userData.player.voiceChannel === voiceChannel;
      if (listens && client.ref.bufferedAmount < voiceBacklog) this.tell(client, ToClient.voice, message);
    }
  }

  tellPlayers(type, bytes) {
    for (const client of this.clients) if (client.userData.index !== undefined) this.tell(client, type, bytes);
  }

  tell(client, type, bytes) {
    if (client.ref.bufferedAmount > maxBacklog) this.expel(client);
    else if (client.state === ClientState.JOINED) client.sendBytes(type, bytes);
  }

  // Without the closing handshake, for which a hostile client could keep the room waiting.
  expel(client) {
    client.state = ClientState.LEAVING;
    client.ref.terminate();
  }
}

module.exports = { GameRoom };
