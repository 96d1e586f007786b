'use strict';
// Who may see and change what. Players have their own sessions and files; the staff see everybody's. Where everybody
// is of the staff, gate.js lets in nobody but this user of the machine.
/* global Parse */
const crypto = require('crypto');

const master = { useMasterKey: true };
const staff = (process.env.STAFF || '').split(',').map(id => id.trim());
const everybodyIsStaff = staff.includes('*');

const isStaff = user => everybodyIsStaff || Boolean(user && staff.includes(user.id));

function forbid(reason) {
  throw new Parse.Error(Parse.Error.OPERATION_FORBIDDEN, reason);
}

function findSession(localId) {
  return new Parse.Query('GameSession').equalTo('localId', localId).first(master);
}

// The name of a file tells its session, which may be saved later or never.
async function sessionOfFile(name) {
  const [, localId] = /^Sessions_(.+?)_\d+p/.exec(name) || [];
  return localId && findSession(localId);
}

// The id of whoever first uploaded a file of this name, else of its session's creator.
async function ownerOfFile(name) {
  const upload = await new Parse.Query('Upload').equalTo('name', name).first(master);
  if (upload) return upload.get('ownerId');
  return (await sessionOfFile(name))?.get('createdBy')?.id;
}

// Video players send no session token, so an address that is handed out carries an HMAC of the file's name.
const signatureOf = name => crypto.createHmac('sha256', process.env.MASTER_KEY).update(name).digest('hex');

function addressOfFile(name) {
  const address = `${Parse.Server.publicServerURL}/files/${Parse.applicationId}/${encodeURIComponent(name)}`;
  return everybodyIsStaff ? address : `${address}?signature=${signatureOf(name)}`;
}

function isSigned(name, signature) {
  const [expected, given] = [signatureOf(name), String(signature)].map(text => Buffer.from(text));
  return expected.length === given.length && crypto.timingSafeEqual(expected, given);
}

async function mayRead(name, user) {
  return isStaff(user) || Boolean(user && user.id === await ownerOfFile(name));
}

module.exports = { master, everybodyIsStaff, isStaff, forbid, findSession, sessionOfFile, ownerOfFile, addressOfFile, isSigned, mayRead };
