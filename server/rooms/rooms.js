'use strict';
// The room service: players find each other by HTTP, and then play through a WebSocket to a Colyseus room.
// One process needs nothing else. Several, on any machines, serve one region together if they share a Redis.
const http = require('http');
const { Server, matchMaker } = require('@colyseus/core');
const { WebSocketTransport } = require('@colyseus/ws-transport');
const { Allowance, BadInput, check, homeOf, readJoinRequest } = require('./checks');
const { GameRoom } = require('./game-room');
const { findSeat, lobbyStatistics, shareLocks } = require('./matchmaking');

const {
  HOST = '127.0.0.1', PORT = '27460',
  SOCKET, // a descriptor that listens already, in place of the two
  APP_ID = 'zumalo', // clients name it in every request
  REGION = 'eu',
  OTHER_REGIONS = '', // "us=https://us.example.com,jp=https://jp.example.com"
  REDIS_URL,
  PUBLIC_URL, // under which clients reach this very process; needed with Redis
  BEHIND_PROXY, // then the last address in X-Forwarded-For is the client's
  END_WITH_INPUT, // ends when its standard input has, and the last room is empty
  NO_TIME_LIMITS, // for tests on a busy machine: nobody is dropped for being slow, or for catching up
} = process.env;
const maxRooms = Number(process.env.MAX_ROOMS || 100); // 0.6 of a core
const maxConnectionsPerHome = 32;
const maxMessageSize = 2048;

const otherRegions = Object.fromEntries(OTHER_REGIONS.split(',').filter(Boolean).map(region => region.split('=')));

function refuse(problem) {
  console.error(problem);
  process.exit(1);
}
if (REDIS_URL && !PUBLIC_URL) refuse('Set PUBLIC_URL along with REDIS_URL.');
// Players' programs know these only, and an invitation code holds the number of one.
const regions = 'asia au cae cn eu hk in jp kr ru rue sa tr us usw za'.split(' ');
for (const region of [REGION, ...Object.keys(otherRegions)]) {
  if (!regions.includes(region)) refuse(`There is no region "${region}", only ${regions.join(', ')}.`);
}

function senderOf(request) {
  const forwarded = BEHIND_PROXY && request.headers['x-forwarded-for']?.split(',').pop().trim();
  return homeOf(forwarded || request.socket.remoteAddress || '');
}

// Only web pages send an origin, and they have no business with a server on their reader's machine.
const isOurClient = ({ headers }) => headers['x-application-id'] === APP_ID && headers.origin === undefined;

// Names of hidden rooms are short, so guessing them has to be slow.
const joinAllowances = new Map();
function mayJoin(home) {
  if (!joinAllowances.has(home)) joinAllowances.set(home, new Allowance(2, 30));
  return joinAllowances.get(home).take(1);
}
setInterval(() => joinAllowances.forEach((allowance, home) => allowance.isFull() && joinAllowances.delete(home)), 10_000);

async function readBody(request) {
  check(Number(request.headers['content-length']) <= maxMessageSize, 'size');
  const chunks = [];
  for await (const chunk of request) chunks.push(chunk);
  return Buffer.concat(chunks);
}

async function answer(request) {
  if (!isOurClient(request)) return [403, { error: 'Forbidden' }];
  switch (`${request.method} ${request.url}`) {
    case 'GET /regions': return [200, { region: REGION, otherRegions }];
    case 'GET /lobbies': return [200, await lobbyStatistics()];
    case 'POST /join': {
      if (!mayJoin(senderOf(request))) return [429, { error: 'TooManyRequests' }];
      const seat = await findSeat(readJoinRequest(await readBody(request)), maxRooms);
      return [seat.error ? 409 : 200, seat];
    }
    default: return [404, { error: 'NotFound' }];
  }
}

const timeLimits = NO_TIME_LIMITS ? { requestTimeout: 0, headersTimeout: 0 } : { requestTimeout: 10_000, connectionsCheckingInterval: 1000 };
const web = http.createServer(timeLimits, async (request, response) => {
  const [status, body] = await answer(request).catch(error => {
    if (error instanceof BadInput) return [400, { error: 'BadRequest', detail: error.message }];
    if (error.code !== 'ECONNRESET') console.error(error);
    return [503, { error: 'Unavailable' }];
  });
  // What is left of a request that was turned down is not worth reading.
  if (status !== 200 && status !== 409) response.setHeader('Connection', 'close');
  response.writeHead(status, { 'Content-Type': 'application/json' }).end(JSON.stringify(body));
});

const connectionCounts = new Map();
function admit({ req: request }) {
  const home = senderOf(request);
  const count = connectionCounts.get(home) || 0;
  if (!isOurClient(request) || count >= maxConnectionsPerHome) return false;
  // Colyseus looks for the seat too, but logs every miss with a stack.
  const [, roomId, sessionId] = /^\/room\/([\w-]{9,64})\?sessionId=([\w-]{36})$/.exec(request.url) || [];
  if (!matchMaker.getLocalRoomById(roomId)?.hasReservedSeat?.(sessionId)) return false;
  connectionCounts.set(home, count + 1);
  request.socket.once('close', () => {
    const rest = connectionCounts.get(home) - 1;
    if (rest) connectionCounts.set(home, rest);
    else connectionCounts.delete(home);
  });
  return true;
}

function redisOptions() {
  const { RedisDriver } = require('@colyseus/redis-driver');
  const { RedisPresence } = require('@colyseus/redis-presence');
  const Redis = require('ioredis');
  shareLocks(new Redis(REDIS_URL));
  setInterval(() => matchMaker.healthCheckAllProcesses().catch(console.error), 10_000); // clears the rooms of dead ones
  process.on('unhandledRejection', console.error); // Colyseus would end all matches when Redis is away for ten seconds
  return { presence: new RedisPresence(REDIS_URL), driver: new RedisDriver(REDIS_URL), publicAddress: PUBLIC_URL };
}

// Colyseus's own way in lets anybody make rooms with any options, and reads requests of any size.
class RoomServer extends Server {
  attachMatchMakingRoutes() {}
}

const server = new RoomServer({
  // A silent connection is closed after 4 to 6 seconds.
  transport: new WebSocketTransport({
    server: web, verifyClient: admit, maxPayload: maxMessageSize, pingInterval: NO_TIME_LIMITS ? 0 : 2000, pingMaxRetries: 2,
  }),
  // Asking another process to make a room gives two rooms if that one is slow to answer.
  selectProcessIdToCreateRoom: async () => matchMaker.processId,
  greet: false,
  ...(REDIS_URL && redisOptions()),
});
server.define('game', GameRoom, { hasTimeLimits: !NO_TIME_LIMITS });

// Another copy of the program on this machine may still be playing here. Without time limits, a seat that nobody
// takes would keep its room, and this process, for an hour.
const isInUse = () => (NO_TIME_LIMITS ? matchMaker.stats.local.ccu : matchMaker.stats.local.roomCount) > 0;
if (END_WITH_INPUT) {
  process.stdin.resume().once('close', () => setInterval(() => isInUse() || process.exit(), 200));
}

server.listen(SOCKET ? { fd: Number(SOCKET) } : Number(PORT), SOCKET ? undefined : HOST).then(
  () => console.log(`Rooms ready: http://${web.address().address}:${web.address().port}`),
  error => {
    console.error(error.message);
    process.exit(1);
  },
);
