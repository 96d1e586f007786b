'use strict';
// The backend of a single machine: a Parse Server with its GraphQL API. Settings come from the environment;
// uploads go to the folder "files" under the current one. STAFF lists the ids of the users who see everybody's
// sessions, with commas between them; "*" stands for everybody, and then only programs of the same user of this machine
// are answered.
process.env.PARSE_SERVER_LOGS_FOLDER = 'null'; // it logs before it reads its options
const fs = require('fs');
const path = require('path');
const { finished } = require('stream/promises');
const { extendSchema, parse } = require('graphql');
const { ParseServer } = require('parse-server');
const gate = require('./gate');
const { classes, rootFields } = require('./schema');

const { MASTER_KEY, PGHOST, APP_ID = 'rurodi', HOST = '127.0.0.1', PORT = '1337', SOCKET } = process.env;
const serverURL = `http://127.0.0.1:${PORT}/parse`;
// The address under which clients reach the files, for a HOST other than loopback.
const publicServerURL = process.env.PUBLIC_URL || serverURL;

// Parse Server passes an upload on while it arrives, and ends if it breaks off or is too large. So it gets only
// those that have arrived whole, in a temporary file.
const mendedFields = new WeakSet();
function awaitWholeUploads(createFile) {
  if (mendedFields.has(createFile)) return;
  mendedFields.add(createFile);
  const { resolve } = createFile;
  createFile.resolve = async (source, args, context, info) => {
    if (!context.auth.user && !context.auth.isMaster) throw new Error('Only users may upload files.');
    const upload = await args.input.upload;
    await finished(upload.createReadStream().resume());
    return resolve(source, args, context, info);
  };
}

// Clients know the date scalar as DateTime, Parse Server calls it Date. The scalar outlives a reload
// of the schema, and then has its new name already.
function graphQLSchema({ autoSchema, directivesDefinitionsSchema, graphQLSchemaDirectives }) {
  const date = autoSchema.getType('Date');
  if (date) date.name = 'DateTime';
  awaitWholeUploads(autoSchema.getMutationType().getFields().createFile);
  return graphQLSchemaDirectives(extendSchema(autoSchema, parse(directivesDefinitionsSchema + rootFields)));
}

// The logs are written at their end, wherever that is, so they can be cut under their writers.
const longestLog = 1 << 20;
function cutLogs() {
  for (const log of ['server.log', 'database.log']) {
    if (fs.statSync(log, { throwIfNoEntry: false })?.size > longestLog) fs.truncateSync(log);
  }
}
setInterval(cutLogs, 60000).unref();

if (!MASTER_KEY || !PGHOST) throw new Error('Set MASTER_KEY, and PGHOST to the folder of the database\'s socket.');

ParseServer.startApp({
  appId: APP_ID,
  masterKey: MASTER_KEY,
  databaseAdapter: {
    module: 'parse-server/lib/Adapters/Storage/Postgres/PostgresStorageAdapter',
    options: { uri: 'postgres://parse@localhost/parse', databaseOptions: { host: PGHOST } }, // a URI can't name a socket
  },
  host: HOST,
  // A socket that is open already keeps early requests waiting until there is an answer.
  port: SOCKET ? { fd: Number(SOCKET) } : Number(PORT),
  mountPath: '/parse',
  serverURL,
  publicServerURL,
  cloud: path.join(__dirname, 'cloud.js'),
  schema: { definitions: classes, lockSchemas: true },
  mountGraphQL: true,
  graphQLPath: '/graphql',
  graphQLSchema,
  filesAdapter: '@parse/fs-files-adapter',
  preserveFileName: true, // clients compute a file's URL from its name
  maxUploadSize: process.env.MAX_UPLOAD_SIZE || '300mb',
  middleware: gate,
  expireInactiveSessions: false, // a token is the only key to an anonymous account
  fileUpload: { enableForAnonymousUser: true }, // every account is anonymous
  enforcePrivateUsers: false, // sessions show their creator; cloud.js hides other users
  logLevel: process.env.LOG_LEVEL || 'error',
}).then(
  () => console.log(`Backend ready: http://${HOST}:${PORT}/graphql`),
  () => process.exit(1),
);
