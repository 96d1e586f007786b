'use strict';
// Middleware before Parse Server: it turns away web pages, and those who ask for other people's files.
/* global Parse */
const net = require('net');
const { master, isSigned, mayRead, sessionOfFile } = require('./access');

const publicName = process.env.PUBLIC_URL && new URL(process.env.PUBLIC_URL).hostname;

// Against DNS rebinding, by which a web page reaches this machine under the page's own name.
function isOurName(hostname = '') {
  return net.isIP(hostname.replace(/^\[|\]$/g, '')) !== 0 || [publicName, process.env.HOST, 'localhost'].includes(hostname);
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
  const isDownload = /^\/parse\/+files\//i.test(request.path) && ['GET', 'HEAD'].includes(request.method);
  return isDownload ? refusalOfDownload(request) : undefined;
}

module.exports = async function gate(request, response, next) {
  const status = await refusalOf(request).catch(() => 400);
  if (status) response.sendStatus(status);
  else next();
};
