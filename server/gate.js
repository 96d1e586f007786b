'use strict';
// Middleware before Parse Server: it turns away web pages, other users of a machine whose backend is for one of them
// only, and those who ask for other people's files.
/* global Parse */
const fs = require('fs/promises');
const net = require('net');
const { master, everybodyIsStaff, isSigned, mayRead, sessionOfFile } = require('./access');

const publicName = process.env.PUBLIC_URL && new URL(process.env.PUBLIC_URL).hostname;

// Against DNS rebinding, by which a web page reaches this machine under the page's own name.
function isOurName(hostname = '') {
  return net.isIP(hostname.replace(/^\[|\]$/g, '')) !== 0 || [publicName, process.env.HOST, 'localhost'].includes(hostname);
}

// An end of a connection as the kernel lists it: its IPv4 address as a number of this machine, and its port.
function listedEnd(address, port) {
  const [number] = new Uint32Array(Uint8Array.from(address.split('.')).buffer);
  return [number.toString(16).padStart(8, '0'), port.toString(16).padStart(4, '0')].join(':').toUpperCase();
}

// Whether this user of the machine has opened the connection, and still holds it: for one that its program has closed,
// the kernel no longer knows whose it was.
async function isFromThisUser({ remoteAddress, remotePort, localAddress, localPort }) {
  const isOpen = '01';
  const clientsEnd = [listedEnd(remoteAddress, remotePort), listedEnd(localAddress, localPort), isOpen].join(' ');
  const list = await fs.readFile('/proc/net/tcp', 'latin1');
  const connection = list.split('\n').find(line => line.includes(`: ${clientsEnd} `));
  const userId = connection?.trim().split(/\s+/)[7];
  return userId === String(process.getuid());
}

async function userOf(request) {
  const token = request.get('X-Parse-Session-Token');
  const login = token && await new Parse.Query(Parse.Session).equalTo('sessionToken', token).first(master);
  return login && login.get('user');
}

// The HTTP status with which a download is refused, if it is.
async function refusalOfDownload(request) {
  const name = decodeURIComponent(request.path.split('/').filter(Boolean).pop());
  if (!isSigned(name, request.query.signature) && !await mayRead(name, await userOf(request))) return 403;
  const isDeleted = (await sessionOfFile(name))?.get('hasVideo') === false && name.endsWith('.mp4');
  return isDeleted ? 404 : undefined;
}

async function refusalOf(request) {
  if (request.get('Origin') || !isOurName(request.hostname)) return 403;
  if (everybodyIsStaff && !await isFromThisUser(request.socket)) return 403;
  const isDownload = /^\/parse\/+files\//i.test(request.path) && ['GET', 'HEAD'].includes(request.method);
  return isDownload ? refusalOfDownload(request) : undefined;
}

module.exports = async function gate(request, response, next) {
  const status = await refusalOf(request).catch(() => 400);
  if (status) response.sendStatus(status);
  else next();
};
